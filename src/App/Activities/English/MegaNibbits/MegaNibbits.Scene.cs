namespace NV.Baker.English;

static class MegaNibbitsScene
{
    /// <summary>
    /// In a show about giant cookies the child nibbles words syllable by syllable, and taps their pictures: it learns to read long words
    /// part by part, and which letters are silent.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity MegaNibbits() => Stage.Activity<MegaNibbits>("sweet-land", s =>
    {
        var play = s._gameplayFSM;
        var names = play.Declare<string[]>("Commercial", []);
        var name = play.Text("CommercialName");
        var cookie = Stage.Source("nibbit", 300, x: 760, feet: 604).Named("cookie");
        var commercials = new Commercials { _spots = [Spot("commercial1", "fox"), Spot("commercial2", "monkey"), Spot("commercial3", "owl")] };
        var shows = Stage.Group("Commercials", commercials._spots);
        shows.Add(commercials);
        return
        [
            .. Decoding.Decode(s, Stage.LiveMascot(), cookie, Stage.PartsOf(cookie, most: 3, width: 420, isUsedUp: true, Stage.Paper, 370, 500),
                Stage.Signs("lollipop", 290, Stage.Becomes("lollipop-right"), Stage.Swing, Stage.Spots((690, 600), (862, 520), (1034, 600)),
                    shows: Shows.Picture),
               
                "Tap the cookie.", "Each bite of this cookie is a part of a word.", "Toca la galleta. Cada mordida es una parte de una palabra.",
                new Pick(names, play.Int("Question"), name), Call(commercials, c => c.Show(name))),
            shows,
        ];
    });

    /// <summary>Somebody with a cookie.</summary>
    static SceneObject Spot(string name, string who) => Stage.Card(760, 400, 40, Stage.Panel(720, 360, 28, "#FFE08A"),
        Stage.Art(who + "-happy", 270).Beside(-200, 24), Stage.Art("nibbit", 210).Beside(120, 50), Stage.Title("Mega Nibbits", 64).Beside(120, -124))
        .At(640, 380).Named(name);
}
