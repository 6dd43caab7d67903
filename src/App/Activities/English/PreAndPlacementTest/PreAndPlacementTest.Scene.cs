using NV.Activities.PreAndPlacementTest;

namespace NV.Baker.English;

static class PreAndPlacementTestScene
{
    /// <summary>What students hear who speak Spanish at home. What a text is about, they are asked in English alone.</summary>
    static readonly (AudioClip Said, string Text)[] _translations =
    [
        ("Choose an answer. Then tap the green check.", "Elige una respuesta. Después toca el botón verde."),
        ("Tap the letter.", "Toca la letra."), ("Tap the letters.", "Toca las letras."),
        ("Which letter makes this sound?", "¿Qué letra suena así?"), ("Which letters make this sound?", "¿Qué letras suenan así?"),
        ("Tap the picture.", "Toca el dibujo."), ("Tap the word that you hear.", "Toca la palabra que escuchas."),
        ("Tap what you hear.", "Toca lo que escuchas."), ("Tap the word that is in the picture.", "Toca la palabra del dibujo."),
        ("How many syllables are there?", "¿Cuántas sílabas hay?"), ("Does this sound right?", "¿Suena bien?"),
        ("Where in the word is this sound?", "¿En qué parte de la palabra está este sonido?"),
        ("Choose all letters of the word.", "Elige todas las letras de la palabra."),
        ("Read the sentence. Is it right or wrong?", "Lee la oración. ¿Está bien o mal?"),
        ("Read the sentence. Which word is missing?", "Lee la oración. ¿Qué palabra falta?"),
        ("Which words are in the text? Choose two.", "¿Qué palabras están en el texto? Elige dos."),
        ("Which word is in both texts?", "¿Qué palabra está en los dos textos?"), ("What do you hear?", "¿Qué escuchas?"),
        ("Which text tells a story?", "¿Qué texto cuenta una historia?"), ("Put the sentences in order.", "Pon las oraciones en orden."),
        ("Tap the sentence that tells you.", "Toca la oración que te lo dice."),
        ("In which film does somebody say thank you?", "¿En qué película alguien da las gracias?"),
        // what a pre-test says after an answer, right or wrong, and in the end
        ("PT_reward_0", "¡Gracias!"), ("PT_reward_1", "¡Gracias por tu respuesta!"), ("PT_reward_2", "¡Seguimos!"),
        ("PT_reward_3", "Ya tengo tu respuesta."), ("PT_reward_4", "¡Muchas gracias!"), ("PT_reward_5", "Ya lo anoté."),
        ("PT_reward_6", "Vamos a seguir."), ("pretest_feedback_mstrd", "¡Ya sabes mucho de esto!"),
        ("pretest_feedback_unmstrd", "Gracias por tu esfuerzo. ¡Hay más por descubrir!"),
    ];

    /// <summary>
    /// Tests show where a student begins. Each question comes as its layout says; nobody tells whether an answer is right.
    /// </summary>
    [Recipe("K-12", Trains.Placement)]
    static Activity PreAndPlacementTest()
    {
        var play = new StateMachine("Gameplay");
        SceneObject[] players =
        [
            TestPlayers.TestIntroduction("TestIntro"),
            .. PlacementQuestions.Letters.Select(layout => TestPlayers.TestCards(layout, size: 110)),
            .. PlacementQuestions.Cards.Select(layout => TestPlayers.TestCards(layout)),
            TestPlayers.TestCards("SelectLetters", most: 8, size: 84, takesSeveral: true),
            .. PlacementQuestions.Texts.Select(TestPlayers.TestTexts),
            .. PlacementQuestions.Passages.Select(layout => TestPlayers.TestPassage(layout)),
            TestPlayers.TestPassage("PassageComprehensionMultCorrect", takesSeveral: true),
            TestPlayers.TestOrder("PassageComprehensionDragToOrder"), TestPlayers.TestInText("PassageComprehensionSelectText"),
        ];
        var runner = new PreAndPlacementTestManager
        {
            _datasetTestSectionNameMapping = "questions", _testFormatPlayers = [.. players.Select(player => (Template)player.Name)],
        };
        // A pre-test thanks for each answer, and shows something in the end.
        var isFriendly = play.Bool("GivesFeedback");
        Var<string> clip = play.Text("FeedbackClip"), media = play.Text("RewardMedia");
        var picture = play.Declare<Picture?>("RewardPicture");
        SceneObject shown = new("Picture") { new Sprite { Size = new(2, 2) } }, paper = Paper.Card(320, 320, 40, shown).At(640, 368);
        paper.IsActive = false;
        State[] thanks =
        [
            new("Thank?") { Call(runner, r => r.TestPlayerShouldGiveFeedback(), isFriendly), new If(isFriendly, "Yes", "No"),
                On("Yes", "Thank"), On("No", "Take away") },
            new("Thank") { Call(runner, r => r.GetRandomFeedbackAudio(), clip), Call(runner, r => r.Say(clip)), Then("Take away") },
        ], result =
        [
            new("Tell?") { Call(runner, r => r.TestPlayerShouldGiveFeedback(), isFriendly), new If(isFriendly, "Yes", "No"),
                On("Yes", "Choose"), On("No", "Close") },
            new("Choose") { Call(runner, r => r.GetPretestRewardMediaName(), media), new LoadSpriteFromAssetBundle { SpriteName = media,
                ResultSprite = picture }, Then("Tell") },
            new("Tell") { new SetSprite { gameObject = shown, Sprite = picture }, new Show(paper),
                Call(runner, r => r.GetPretestFeedbackAudioName(), clip), Call(runner, r => r.Say(clip)), Then("Close") },
        ];

        TestSection[] tests = [PlacementQuestions.Placement, PlacementQuestions.Long, .. PlacementQuestions.ByLayout,
            PlacementQuestions.Odd, .. PlacementQuestions.Older.Select(test => test.Section)];
        var activity = new Activity("PreAndPlacementTest", datasets: $"1-{tests.Length}", templates: players)
        {
            TestPlayers.Test(play, runner, r => r.Setup(), question => r => r.SetupNextQuestion(question), thanks, result), paper,
        };
        activity.Tests = tests;
        activity.Questions!.For(["K-1", .. Enumerable.Repeat("K-12", tests.Length - PlacementQuestions.Older.Length - 1),
            .. PlacementQuestions.Older.Select(test => test.Grades)]);
        return activity.Showing(PlacementQuestions.FilmsToAsk).HelpsIn(SpokenLanguage.Spanish, _translations);
    }
}
