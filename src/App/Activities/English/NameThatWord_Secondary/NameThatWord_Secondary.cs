namespace NV.Activities.NameThatWord_Secondary;

/// <summary>The game of naming words for older students, whose clips lie in a few slots for each dataset.</summary>
public class NameThatWord_Secondary : DatasetScript<NameThatWord_Secondary.namethatword_secondaryQuestionData>
{
    /// <summary>What the data calls the words of a dataset.</summary>
    internal static readonly string[] Slots =
        [.. Enumerable.Range(1, 5).Select(i => $"target{i}"), .. Enumerable.Range(1, 9).Select(i => $"distractor{i}")];

    /// <summary>The clips of the words, one for each slot.</summary>
    internal AudioClip?[] _wordAudios = [];

    protected internal override string? CountVariable => "numQuestions";
    protected internal override IReadOnlyList<QuestionVariable> Variables => [];

    protected override bool MayLack(string field) => field == nameof(namethatword_secondaryQuestionData.VideoName);

    protected override void Carry(namethatword_secondaryQuestionData question, int questionNumber)
    {
        Write("target", question.Target);
        Write("distractors", new[] { question.Distractor1, question.Distractor2, question.Distractor3 });
        var clips = GetWordAudioIndices([question.TargetMedia, question.Distractor1Media, question.Distractor2Media,
            question.Distractor3Media]).ConvertAll(slot => _wordAudios.ElementAtOrDefault(slot));
        Write("targetAudio", clips[0]);
        Write("distractorAudios", clips[1..].ToArray());
        Write("AnswerWords", question.Words);
        Write("AnswerClips", question.Clips);
        Write("videoClueName", question.VideoName);
        Write("clue1HasGraphic", question.GraphicName != null);
    }

    List<int> GetWordAudioIndices(List<string> wordMedia) => wordMedia.ConvertAll(media => Array.IndexOf(Slots, media));

    public class namethatword_secondaryQuestionData : NameThatWord.namethatwordQuestionData;
}
