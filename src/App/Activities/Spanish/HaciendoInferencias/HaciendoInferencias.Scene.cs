using NV.Activities.HaciendoInferencias;

namespace NV.Baker.Spanish;

static class HaciendoInferenciasScene
{
    /// <summary>
    /// The student finds the clues on the sail of a ship, each of which takes some of the mist away; then a buoy lights up with what nobody
    /// says, and the ship finds its way.
    /// </summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity HaciendoInferencias() => Stage.Activity<HaciendoInferencias>(s =>
    {
        var picture = new Sketch();
        var buoys = picture.Answers("answer", Motions.Becomes("buoy-word-light").And(Motions.Hop), Motions.Swing);
        var page = picture.Reading((660, 70, 700, 96), Mist((960, 260), (1040, 350), (960, 440)), buoys);
        page.Paper._reader.LocalPosition += new Vector3(-50, 22, 0) / Stage.PixelsPerUnit; // clear of the buoys
        return English.InferenceInvestigationsScene.Infer(s, s._introFSM = new("Introduction"), page);
    });

    /// <summary>Makes the mist that hides where the ship is going; it has one bank for each clue.</summary>
    static FoundPhrases Mist(params (float X, float Y)[] places)
    {
        const float height = 560, below = 0.44f; // the middle of the art is so far above its mist
        var banks = Stage.Group("Mist", places.Select(place =>
        {
            var bank = Art.Of("passage-ship#mist", height).Beside(0, -height * below);
            var (empty, full) = (Stage.Group("Empty"), Stage.Group("Full"));
            var clears = bank.Does(("right", [Motions.Fades(bank, (0, 0.95f), (1.2f, 0)),
                Motions.Moves(bank, (0, 0, 0), (1.2f, 160, -20))]));
            return new SceneObject("Found") { bank, empty, full,
                new FoundPhrase { _empty = empty, _full = full, _game = clears } }.At(place.X, place.Y);
        }));
        var mist = new FoundPhrases { _rows = [banks], _isWhole = true, _isFilledUp = true };
        Stage.Group("Finds", banks).Add(mist);
        return mist;
    }
}
