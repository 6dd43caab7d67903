
/*
 * Lays out the kit's controls, cards, words and dialog on one still page, with no state machine to
 * run them. Section draws a titled panel, and the items that belong to it follow with positions of
 * their own. Showing fixes a control in a state such as hovered or pressed, so the states can be
 * seen side by side without a pointer. Small helpers make reduced versions that fit the page,
 * while the notes give the kit's full measures.
 */
namespace NV.Baker.Tests;

/// <summary>
/// Positions count from the scene and not from the section, so moving a section means moving its
/// items, notes and captions as well.
/// </summary>
static class Components
{
    /// <summary>Every component of the kit in all its states.</summary>
    [Recipe]
    static ProgramScene Build() => new("Components")
    {
        Art.Background(Colors.Sky),

        Section("Buttons", 20, 18, 640, 238, "84 high, radius 28, lip 6, label 28–36"),
        Small("Normal").At(97, 102), Small("Hovered").Showing(ControlState.Hovered).At(211, 102),
        Small("Pressed").Showing(ControlState.Pressed).At(325, 102), Small("Disabled").Showing(ControlState.Disabled).At(439, 102),
        Controls.RoundButton("repeat", Colors.Blue).At(80, 184), Controls.RoundButton("pause").At(170, 184),
        Controls.RoundButton("pause").Showing(ControlState.Hovered)
            .At(260, 184),
        Controls.RoundButton("pause").Showing(ControlState.Pressed).At(350, 184),
        Controls.RoundButton("pause").Showing(ControlState.Disabled).At(440, 184),
        Controls.NextButton().At(576, 142),
        Note("round 72: hovered rises 2, pressed sinks 2", 44, 238), Note("next 104, halo 180", 511, 238),

        Section("Text box, toggle, slider", 676, 18, 584, 238, "80 high, radius 22"),
        Controls.TextBox("User name", "user", 256, "leo").At(828, 108), Controls.TextBox("Password", "lock", 256, "abcde", isPassword: true)
            .Showing(ControlState.Focused).At(1108, 108),
        Controls.Toggle(true).At(746, 204), Controls.Toggle().At(854, 204), Controls.Slider(270, 0.6f).At(1085, 204),
        Note("92 × 52, knob 42", 700, 240), Note("track 14, knob 44, touch area 72", 950, 240),

        Section("Picture cards (shown at a third)", 20, 270, 640, 200, "276 × 328, radius 36, picture 164"),
        SmallCard("frog").At(99, 376), SmallCard("frog").Showing(ControlState.Hovered).At(219, 376),
        SmallCard("frog").Showing(ControlState.Pressed).At(339, 376),
        SmallCard("frog", "Right").At(459, 376), SmallCard("lion", "Wrong").At(579, 376),
        Below("normal", 99, 452), Below("hovered", 219, 452), Below("pressed", 339, 452), Below("right", 459, 452),
        Below("wrong", 579, 452),

        Section("Words and gaps", 676, 270, 584, 200, "76 high, radius 20, text 40"),
        SmallWord("sun").At(780, 337), SmallGap().At(1144, 337), SmallGap().At(780, 417), SmallGap(Colors.White).At(962, 417),
        SmallWord("star").At(1144, 417),
        Below("word", 780, 375), Below("dragged", 962, 375), Below("left its place", 1144, 375),
        Below("gap", 780, 455), Below("word above it", 962, 455), Below("filled", 1144, 455), SmallWord("moon").Held().At(962, 337),

        Section("Progress", 20, 484, 420, 218),
        Controls.Coins(3, 6).At(186, 552), Controls.Bar(270, 2 / 3f).At(179, 611),
        Art.Picture("check", 48).At(66, 666), Art.Picture("cross", 48).At(122, 666), Art.Picture("bit", 48).At(178, 665),
        Art.Of("star", 48).At(234, 666),
        Note("coin 40", 352, 552), Note("bar 30 high", 332, 611), Note("marks 80 on cards", 276, 666),

        Section("Speech bubble", 456, 484, 440, 218, "92 high, text 33"),
        Art.Mascot("thinking", 132).At(536, 607), Paper.Bubble("Which one?", 248, 76, 31).At(748, 604),
        Note("mascot 152, tail points to it", 624, 672),

        Paper.Panel(348, 218, color: "#4A5574").At(1086, 593),
        Paper.DialogPaper("All done?", 284, 140, 24, 27, Controls.Button("No", 118, Colors.Paper, 52, 21),
            Controls.Button("Yes", 118, Colors.Leaf, 52, 21)).At(1086, 580),
        Texts.Of("dialog 680 wide, radius 40, veil 70 %", 15, Colors.White).At(1086, 679),
    };

    /// <summary>
    /// Takes the corner with the smallest x and y and turns it into the centre that the panel
    /// needs: 20, 18 with 640 × 238 gives 340, 137. Title and note keep 24 away from the left and
    /// right edges.
    /// </summary>
    static SceneObject Section(string title, float x, float y, float width, float height, string note = "") => Stage.Group(title,
        Paper.Panel(width, height).At(x + width / 2, y + height / 2), Texts.Title(title, 20, alignment: TextAlignment.Left)
        .At(x + 24, y + 25),
        Texts.Of(note, 15, Colors.SoftInk, alignment: TextAlignment.Right).At(x + width - 24, y + 26));

    /// <summary>
    /// Aligned left, so x is where the text begins, unlike in Below, which is given the same x as
    /// the item it captions.
    /// </summary>
    static SceneObject Note(string text, float x, float y) =>
        Texts.Of(text, 15, Colors.SoftInk, alignment: TextAlignment.Left).At(x, y + 1);
    static SceneObject Below(string text, float x, float y) => Texts.Of(text, 15, Colors.SoftInk).At(x, y + 1);

    /// <summary>
    /// Passes 60 where the section's note says 84 high, so four states fit beside the round
    /// buttons; the spacing of 114 in the scene relies on the width of 106.
    /// </summary>
    static SceneObject Small(string text) => Controls.Button(text, 106, Colors.Blue, 60, 20);
    /// <summary>
    /// Has the same 160 × 46 as SmallGap, so that a word and a gap match in size.
    /// </summary>
    static SceneObject SmallWord(string word) => Paper.WordTile(word, 160, 46, 28);

    static SceneObject SmallGap(Color above = default)
    {
        var gap = Dragging.Gap(160, 46);
        // Recolours just the child "Above" and leaves the rest of the gap as it was. The child and
        // its sprite must exist, or this throws.
        gap.Child("Above")!.Get<Sprite>()!.Color = above;
        return gap;
    }

    static SceneObject SmallCard(string picture, string part = "")
    {
        var card = Paper.PictureCard(picture, 94, 112, 20);
        // A part such as "Right" switches on the child "Face/Right". Where the path finds nothing,
        // the card stays as it is, so a misspelt part goes unnoticed.
        card.Child("Face/" + part)?.IsActive = true;
        return card;
    }
}
