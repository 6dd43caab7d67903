/*
 * Builds scenes that show many avatars at once, to compare their looks. The recipes only make
 * lists of avatars: one varies many features together, the other goes through hair 19 to 30 with
 * all else equal. Show declares each avatar as a variable of a state machine, whose one state
 * loads it into its figure.
 */
using NV.Baker.Rewards;
using NV.Rewards;

namespace NV.Baker.Tests;

static class Avatars
{
    /// <summary>The cuts thin and heavy, with colours, patterns and logos, and the default look.</summary>
    [Recipe]
    static ProgramScene AvatarLooks()
    {
        var looks = new List<NVAvatar> { new() };
        // Remainders with different periods mix the features: 3 gives shirt type 0, trousers type
        // 1, hair 5 and glasses 3. Hair red ends at 60 + 10 × 17 = 230, within 255.
        for (var i = 0; i < 11; i++)
            looks.Add(new()
            {
                SkinColor = new(i % 3 == 0 ? 224 : i % 3 == 1 ? 252 : 110, i % 3 == 0 ? 160 : i % 3 == 1 ? 220 : 66, i % 3 == 0 ? 112
                    : i % 3 == 1 ? 192 : 38),
                HairColor = new(60 + i * 17, 50 + i * 7, 40 + i % 4 * 30), EyeColor = new(90, 58, 44),
                ShirtColor = i % 2 == 0 ? new(91, 147, 250) : new(255, 132, 120), ShirtColor2 = new(255, 253, 247),
                PantsColor = i % 2 == 0 ? new(255, 197, 61) : new(60, 74, 120), PantsColor2 = new(122, 90, 248),
                ShoeColor = new(255, 107, 94),
                ShirtType = i % 3, PantsType = i / 2 % 3, Hair = 2 + i, Glasses = i % 4 == 3 ? i : 1, Logo = i % 2 == 0 ? 1 + i : 74,
                ShirtPattern = i % 2 == 0 ? 34 : i, PantsPattern = i % 3 == 1 ? 2 : 34, BodyThickness = i % 3 / 2f,
            });
        return Show("AvatarLooks", looks);
    }

    /// <summary>All hair.</summary>
    [Recipe]
    static ProgramScene AvatarHairs() => Show("AvatarHairs", [.. Enumerable.Range(19, 12).Select(id => new NVAvatar { Hair = id,
        HairColor = new(138, 83, 48), SkinColor = new(242, 194, 154) })]);

    static ProgramScene Show(string name, List<NVAvatar> looks)
    {
        var play = new StateMachine("Play");
        // ToList matters because the entries are read twice below; a lazy query would build other
        // figures for the scene than those that are loaded.
        var figures = looks.Select((look, i) => (Look: play.Declare("Look" + i, look),
            Figure: AvatarParts.Figure(new AvatarFigure(), 330))).ToList();
        play.States = [new("Show") { figures.Select(entry => Call(entry.Figure, f => f.LoadAvatar(entry.Look))) }];
        // Six figures fill a row: index 7 stands at x 322 and y 530.
        return new(name) { Art.Background("classroom"),
            figures.Select((entry, i) => entry.Figure.Object.At(110 + i % 6 * 212, 180 + i / 6 * 350)), play };
    }
}
