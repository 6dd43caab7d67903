namespace NV.Baker.English;

static class MegaNibbitsScene
{
    /// <summary>
    /// In a show about giant cookies the child nibbles words syllable by syllable, and taps their pictures: it learns to read long words
    /// part by part, and which letters are silent.
    /// </summary>
    [Recipe("1-2", Trains.Words)]
    static Activity MegaNibbits() => Stage.Activity<MegaNibbits>(s =>
    {
        var play = s._gameplayFSM;
        var names = play.Declare<string[]>("Commercial", []);
        var name = play.Text("CommercialName");
        var picture = new Sketch();
        SceneObject[] pieces = [.. new[] { "left", "right", "middle" }.Select(piece => Prompts.Thing("cookie-" + piece, 330, 640,
            360).Object)];
        var cookie = Stage.Group("cookie", [Art.Of("ground-shadow", 72).Beside(0, 168), .. pieces]);
        var hamster = picture.Thing("hamster", right: Motions.Becomes("hamster-full")).Object;
        hamster.AddBehind(Art.Of("ground-shadow", 34).Beside(0, 96));
        var parts = new CookieParts
        {
            _tiles = pieces, _restPlace = Stage.OnScreen(380, 484) - Stage.OnScreen(500, 434), _heardColor = Colors.Ink,
            _eater = hamster,
        };
        cookie.Add(parts);
        var lollipops = Boards.Signs<Lollipops>("lollipop", 290, Motions.Becomes("lollipop-right"), Motions.Swing,
            Layouts.Spots((720, 594), (872, 480), (1024, 594)), shows: Shows.Picture);
        lollipops.Object.AddBehind(Art.Rope(14, "#F7E9E1", (872, 460), (872, 602)).At(0, 0)); // the highest needs a longer stick
        picture["answers"].Add(lollipops.Object);
        picture["cookie"].Add(cookie.Taps(580, 330, "Cookie"));
        var commercials = new Commercials { _spots = [Spot("commercial1", "fox"), Spot("commercial2", "monkey"),
            Spot("commercial3", "owl")] };
        var shows = Stage.Group("Commercials", commercials._spots);
        shows.Add(commercials);
        return
        [
            .. Decoding.Decode(s, Cast.Mascot(), cookie, parts, lollipops, picture,
                "Tap the cookie.", "Each bite of this cookie is a part of a word.",
                "Cada mordida de esta galleta es una parte de una palabra.",
                new Pick(names, play.Int("Question"), name), Call(commercials, c => c.Show(name))),
            shows,
        ];
    }).SharingWords().HelpsIn(SpokenLanguage.Spanish, (Voice.Say("Tap the cookie."), "Toca la galleta."));

    /// <summary>Makes an advertisement in which somebody has a cookie.</summary>
    static SceneObject Spot(string name, string who) => Paper.Card(760, 400, 40, Paper.Panel(720, 360, 28, "#FFE08A"),
        Art.Of(who + "-happy", 270).Beside(-200, 24), Art.Of("nibbit", 210).Beside(120, 50), Texts.Title("Mega Nibbits", 64)
            .Beside(120, -124))
        .At(640, 380).Named(name);
}
