using System.Text.RegularExpressions;

public partial class ReadingAce
{
    /// <summary>Holds one question. What it is answered with stands in one text, whose form depends on its kind.</summary>
    public partial class ReadingAceQuestionData
    {
        public int QuestionNumber, GroupNumber;
        public string PassageTitle = "", Text = "";

        /// <summary>The kind of question, and what it counts for.</summary>
        [OneOf(Several, One, Order, InText, Grid)] public string SkillName = "";

        public string QuestionText = "", Answer = "";

        /// <summary>Whether an explanation is offered: then it is "Y".</summary>
        [OneOf("Y")] public string TypeHint = "";

        /// <summary>The options, lines in order, parts of a text, or titles of columns.</summary>
        internal List<string> Lines = [];

        /// <summary>The titles of rows.</summary>
        internal List<string> Rows = [];
        internal List<bool> Corrects = [];

        /// <summary>Finds what can be chosen, which has a star where it is right.</summary>
        [GeneratedRegex(@"{(\*?.+?)}")]
        private static partial Regex Selectable { get; }

        /// <summary>Takes the answers out of their text. Sections that it lacks are empty.</summary>
        internal void Decode()
        {
            var sections = Answer.Split("||");
            switch (SkillName)
            {
                case "cctest_table":
                    (Rows, Lines) = (Parts(sections, 0), Parts(sections, 1));
                    var cells = sections.ElementAtOrDefault(2) ?? "";
                    Corrects = [.. cells.Where(cell => cell is not ('|' or ' ')).Select(cell => cell == 'T')];
                    break;
                case "cctest_selecttext":
                    foreach (Match part in Selectable.Matches(Answer))
                    {
                        Lines.Add(part.Groups[1].Value.Replace("*", "", StringComparison.Ordinal).Trim());
                        Corrects.Add(part.Value.Contains('*', StringComparison.Ordinal));
                    }
                    Answer = Answer.Replace("{", "").Replace("}", "").Replace("*", "");
                    break;
                case "cctest_dragtoorder":
                    Lines = Parts(sections, 0);
                    break;
                default:
                    var right = Parts(sections, 0);
                    Lines = [.. right, .. Parts(sections, 1)];
                    Corrects = [.. Lines.Select((_, i) => i < right.Count)];
                    break;
            }
        }

        static List<string> Parts(string[] sections, int number) => sections.ElementAtOrDefault(number) is { } section
            ? [.. section.Split('|').Select(part => part.Trim())] : [];
    }
}
