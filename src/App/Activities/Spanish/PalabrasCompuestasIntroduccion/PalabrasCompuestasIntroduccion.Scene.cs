namespace NV.Baker.Spanish;

static class PalabrasCompuestasIntroduccionScene
{
    const string Skill = "Palabras compuestas";

    /// <summary>The words: four for each dataset, of which no two halves make another word.</summary>
    static readonly string[] _sets =
    [
        "gira/sol salta/montes abre/latas lava/manos", "rasca/cielos medio/día saca/puntas corre/caminos",
        "salva/vidas cuenta/cuentos alta/voz bien/venida", "rompe/cabezas espanta/pájaros auto/pista porta/lápices",
        "guarda/bosques traba/lenguas quita/nieves mapa/mundi", "casca/nueces pisa/papeles trota/mundos media/noche",
    ];

    /// <summary>The child zips pieces of denim together so that two words make one, and learns how long words are built.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity PalabrasCompuestasIntroduccion() => Stage.Activity<PalabrasCompuestasIntroduccion>(s =>
    {
        var play = s._gameplayFSM;
        Var<string> whole = play.Text("WholeWord"), skill = play.Text("Skill"), second = play.Text("SecondSkill");
        play.Float("instruct5Wait");
        Var<string[]> firsts = play.Declare<string[]>("firstWordParts", []), seconds = play.Declare<string[]>("secondWordParts", []);
        var picture = new Sketch();
        var rights = picture.Things("right");
        var board = picture.Answers("answer").Spoken().PutInto([.. rights.Select(right => right.Object)]).Beside(-177);
        board._isToldElsewhere = true;
        foreach (var half in board._tiles)
        {
            half.Object.Add(half._right = Art.Of("zip-slider", 62).Beside(88, -8));
            half._right.IsActive = false;
        }
        var asks = picture.Mascot.Asks("Junta dos palabras.");
        var rounds = s.InOrder() with { Total = 1, Next = null, CountAnswers = answers => Call(s, s => s.AnswersInAll, answers) };
        var zips = board.Ask(rounds, asks, "Drag a word to another one, so that both make a long word.",
            es: "Arrastra una palabra hasta otra para formar una larga.",
            skill, "", Call(board, b => b.DealPairs(firsts, seconds)));
        var meaning = Prompts.Pictured(108);
        meaning.Object.At(1050, 92);
        zips.CountTiles(play, board);
        zips.Skills = [skill, second];
        zips.BeforeJudge(Call(s, s => s.SkillOf(play.Thing("Tile")), skill), Call(s, s => s.SecondSkillOf(play.Thing("Tile")), second));
        zips.AfterFound(Call(s, s => s.WholeOf(play.Thing("Tile")), whole),
            Call(asks, a => a.Explain(whole, "")), Call(meaning, m => m.Show(whole)));
        return Stage.Play(rounds, picture.Mascot, zips.In([.. picture.Layers, board, picture.Mascot, asks, meaning]));
    }, Questionnaire.OfDatasets(_sets.Select(set => set.Split(' ').Select(word => word.Split('/')).Select(parts =>
        new PalabrasCompuestasIntroduccionQuestionData
    {
        SkillName1 = Skill, SkillName2 = "Vocabulario", TargetWord = string.Concat(parts), FirstWordPart = parts[0],
        SecondWordPart = parts[1],
    }).ToArray()))).SharingWords();
}
