using System.Numerics;
using System.Runtime.CompilerServices;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class ActivityPlayTests
{
    /// <summary>Right at once, after one wrong answer, or never; 0 is the right card.</summary>
    static readonly int[][] _ways = [[0], [2, 0], [1, 2]];

    static bool IsListening(StateMachine machine) => machine.ActiveStateName.EndsWith("Listen", StringComparison.Ordinal);

    static string AskedWord => Scenes.Find<AskedQuestion>()!.Word;

    [Theory, InlineData("IdentifyRhymingWords", Product.NVW, "Rhymes"), InlineData("RimasPractica", Product.NT, "Rimas")]
    public void Every_dataset_plays_to_its_end_and_counts_first_answers(string activity, Product product, string skill)
    {
        using var play = new ActivityFixture(product);
        for (var dataset = 1; dataset <= 3; dataset++)
        {
            play.Open(activity, 1);
            var questions = play.Machine.Get<int>("TotalQuestions");
            play.Stepped.PlayUntil(() => play.Spoken.Count == 2, 10);
            Assert.Equal(AskedWord, play.Spoken[1]);
            for (var question = 1; question <= questions; question++)
            {
                Assert.True(play.Stepped.PlayUntil(() => IsListening(play.Machine)
                    && play.Machine.Get<int>("Turn") == question, 20), $"question {question} has not come");
                Assert.Equal([0, 1, 2], play.Cards.Select(card => card.Number).Order());
                foreach (var number in _ways[question % _ways.Length])
                {
                    play.Stepped.PlayUntil(() => IsListening(play.Machine), 10);
                    SyntheticPointer.Click(play.Cards.Single(card => card.Number == number).Object);
                }
            }
            Assert.True(play.Stepped.PlayUntil(() => play.Completions == dataset, 20), "it has no end");
            var score = Answers.Instance.GetQuestionInfoById(skill)!;
            Assert.Equal((questions, questions / 3), (score.TimesAnswered, score.TimesCorrectlyAnswered));
            play.Stepped.Play(0.2);
            play.Spoken.Clear();
        }
        Assert.Empty(play.Problems);
    }

    /// <summary>In tests answers go to their place at once, and leave it when another one is chosen.</summary>
    [Fact]
    public void Whoever_keeps_changing_an_answer_finds_all_others_where_they_were()
    {
        using var play = new ActivityFixture(Product.NT);
        play.Open("PalabrasCompuestasPrueba", 1);
        play.Stepped.Play(1);
        SceneObject[] cards = [.. play.Cards.Where(card => card.Object.IsActiveInScene).Select(card => card.Object)];
        Vector3[] places = [.. cards.Select(card => card.Position with { Z = 0 })];
        foreach (var number in (int[])[0, 1, 0, 1, 0, 1])
        {
            SyntheticPointer.Click(cards[number]);
            play.Stepped.Play(0.15);
        }
        SyntheticPointer.Click(cards[2]);
        play.Stepped.Play(2);
        Assert.Equal(places[..2], cards[..2].Select(card => card.Position with { Z = 0 }));
        Assert.NotEqual(places[2], cards[2].Position with { Z = 0 });
    }

    /// <summary>Seen again while it plays, and shortly before the next clue would come by itself.</summary>
    [Fact]
    public void A_clue_that_is_a_film_can_be_seen_again_in_its_place_and_nobody_talks_over_it()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("NameThatWord", 1);
        Assert.True(play.Stepped.PlayUntil(() => play.Spoken.Count > 5 && !AudioManager.IsListenedTo, 20));
        var clue = Scenes.Find<FilmPicture>()!;
        var (film, place) = (clue._player.Get<FilmPlayer>()!, clue._player.Object.Position);
        play.Spoken.Clear();
        foreach (var pause in (double[])[2, 9, 2])
        {
            SyntheticPointer.Click(clue.Object);
            play.Stepped.Play(pause);
        }
        Assert.True(film.IsPlaying && play.Stepped.PlayUntil(() => !film.IsPlaying, 10));
        play.Stepped.Play(0.1);
        Assert.Empty(play.Spoken);
        Assert.Equal(place, clue._player.Object.Position);

    }

    /// <summary>
    /// Tapped while the film's tag still turns, while the film grows, while it plays, and while it waits for the task to be heard again.
    /// </summary>
    [Theory, InlineData(0.2), InlineData(0.5), InlineData(2), InlineData(2, true)]
    public void Another_clue_takes_the_turn_of_a_film(double pause, bool isAsked = false)
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("NameThatWord", 1);
        Assert.True(play.Stepped.PlayUntil(() => play.Spoken.Count > 5 && !AudioManager.IsListenedTo, 20));
        var film = Scenes.Find<FilmPicture>()!;
        var place = film._player.Object.Position;
        play.Spoken.Clear();
        SyntheticPointer.Click(film.Object);
        play.Stepped.Play(pause);
        if (isAsked)
        {
            SyntheticPointer.Click(NavBarManager.Instance!.NavbarReplayInstructionButton.Object);
            play.Stepped.Play(0.5);
            play.Spoken.Clear();
        }
        SyntheticPointer.Click(Scenes.Find<Helps>()!._clues[0].Object);
        play.Stepped.Play(0.1);
        Assert.False(play.Stepped.PlayUntil(() => film._player.Get<FilmPlayer>()!.IsPlaying, 8));
        Assert.Equal((1, place), (play.Spoken.Count, film._player.Object.Position));
    }

    /// <summary>Else it would speak over the praise, or play in the next question, and lie over all others.</summary>
    [Theory, InlineData(0.2), InlineData(0.4)]
    public void A_film_that_only_comes_when_the_answer_is_given_does_not_play_any_more(double pause)
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("NameThatWord", 1);
        Assert.True(play.Stepped.PlayUntil(() => play.Spoken.Count > 5 && !AudioManager.IsListenedTo, 20));
        var clue = Scenes.Find<FilmPicture>()!;
        var (film, place) = (clue._player.Get<FilmPlayer>()!, clue._player.Object.Position);
        SyntheticPointer.Click(clue.Object);
        play.Stepped.Play(pause);
        SyntheticPointer.Click(play.Cards.Single(card => card.Number == 0).Object);
        Assert.False(play.Stepped.PlayUntil(() => film.IsPlaying, 12));
        Assert.Equal(place, film.Object.Position);
    }

    [Fact]
    public void Who_has_a_passage_read_after_an_answer_is_asked_the_next_question_all_the_same()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("LostCause", 1);
        AutomationManager.Instance!.IsOn = true;
        Assert.True(play.Stepped.PlayUntil(IsTold, 60));
        AutomationManager.Instance.IsOn = false;
        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        play.Stepped.Play(0.2);
        Assert.True(Scenes.Find<PassageReader>()!.IsReading && IsTold());
        Assert.True(play.Stepped.PlayUntil(() => !IsTold(), 5));

        bool IsTold() => play.Machine.ActiveStateName.EndsWith(": Tell", StringComparison.Ordinal);
    }

    /// <param name="misses">After the first right answer.</param>
    [Theory, InlineData(0), InlineData(1)]
    public void A_question_with_several_right_answers_is_right_without_a_miss(int misses)
    {
        using var play = new ActivityFixture(Product.NT);
        play.Open("VocabularioAcademicoIntroduccionG2", 1);
        Assert.True(play.Stepped.PlayUntil(() => IsListening(play.Machine), 5));
        var cards = play.Cards.Where(card => card.Object.IsActiveInScene).ToLookup(card => card.Get<CorrectAnswer>()!.IsOn);
        foreach (var card in cards[true].Take(1).Concat(cards[false].Take(misses)).Concat(cards[true].Skip(1)))
        {
            Assert.True(play.Stepped.PlayUntil(() => play.Machine.ActiveStateName is "First: Listen" or "First: More", 5));
            SyntheticPointer.Click(card.Object);
            play.Stepped.Play(0.1);
        }
        Assert.True(play.Stepped.PlayUntil(() => play.Machine.ActiveStateName == "Second: Listen", 10));
        var score = Answers.Instance.GetQuestionInfoById("Vocabulario académico")!;
        Assert.Equal((1, 1 - misses, misses + 1), (score.TimesAnswered, score.TimesCorrectlyAnswered, score.Responses.Count));
    }

    /// <summary>The script hands out the sounds of one word after the other, whichever word the scene shows.</summary>
    [Fact]
    public void The_sounds_that_bounce_are_those_of_the_word()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("LetsBounce", 1);
        AutomationManager.Instance!.IsOn = true;
        var asked = new Dictionary<string, string>();
        Assert.True(play.Stepped.PlayUntil(() =>
        {
            if (play.Completions == 0 && IsListening(play.Machine))
                asked[play.Machine.Get<string>("Item")!] = string.Concat(play.Machine.Get<string[]>("targetWordSounds")!);
            return play.Completions == 1;
        }, 300));
        Assert.Equal(6, asked.Count);
        Assert.All(asked, word => Assert.Equal(word.Key, word.Value));
    }

    /// <summary>It is the one that comes last, and the affix of all words comes with the first.</summary>
    [Fact]
    public void A_solved_example_is_as_whole_as_any_question()
    {
        using var play = new ActivityFixture(Product.NT);
        GlobalEventManager.Instance!.ChangeActivity("PrefijosYSufijosIntroduccion", 1, 0, Language.None, null);
        Assert.True(play.Stepped.PlayUntil(() => Scenes.FindAll<StateMachine>()
            .Any(machine => machine.ActiveStateName == "Example: Ask"), 20));
        Assert.Equal("des", play.Machine.Get<string>("Pre"));
        Assert.Contains(play.Machine.Get<string>("Post"), (string[])["atar", "tapar", "pegar", "inflar"]);
    }

    /// <summary>A sheet's question is read with all of its answers, which takes longer than to answer it.</summary>
    [Fact]
    public void Nobody_waits_for_the_rest_of_a_question_that_is_answered()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("ReadingAce"));
        var player = AutomationManager.Instance!;
        (player.Options.TakesItsTime, player.Options.ThinkingTime) = (true, 1);
        player.IsOn = true;
        SoundYieldable? asks = null;
        Assert.True(application.Stepped.PlayUntil(() =>
        {
            if (Answers.Instance.TotalAnswers == 0) asks = AudioManager.Instance!.Voice;
            return Answers.Instance.TotalAnswers == 1;
        }, 20));
        Assert.NotNull(asks);
        application.Stepped.Play(0.5);
        Assert.Null(AudioManager.Instance!.Voice);
    }

    /// <summary>While the answers of the second still speak, too. Meanwhile nobody is asked what has been answered.</summary>
    [Theory, InlineData("IdentifyRhymingWords"), InlineData("SoundStretch")]
    public void A_child_need_not_wait(string activity)
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open(activity, 1);
        Assert.True(play.Stepped.PlayUntil(() => IsListening(play.Machine), 1), "it can't answer at once");
        play.Stepped.Play(0.1);
        SyntheticPointer.Click(play.Cards.Single(card => card.Number == 0).Object);
        Assert.True(play.Stepped.PlayUntil(() => play.Machine.ActiveStateName == "Tell", 1));
        Assert.False(AudioManager.Instance!.HasTimeoutAudio);
        Assert.True(play.Stepped.PlayUntil(() => IsListening(play.Machine), 2.2), "the next question doesn't come");
        Assert.True(AudioManager.Instance.HasTimeoutAudio);
    }

    [Fact]
    public void Keys_hear_the_pages_of_a_story_and_not_where_they_belong()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("PutItInOrder", 1);
        play.Stepped.Play(3);
        var said = KeyboardTargetTests.Listen();
        for (var i = 0; i < 4; i++)
        {
            Focus.Send(new(Key.Tab));
            play.Stepped.Play(0.2);
        }
        Assert.Equal(["page-a1", "page-a2", "page-a3", "Put the story in order."], said.Order());
    }

    [Theory, InlineData(Language.Spanish, "veo-es"), InlineData(Language.English, "see")]
    public void A_frequent_word_is_also_said_in_the_students_own_language(Language own, string last)
    {
        using var play = new ActivityFixture(Product.NVW);
        SessionData.Instance.SupportLanguage = own;
        play.Open("NoteThis", 1);
        play.Stepped.Play(8);
        Assert.Equal(last, play.Spoken[^1]);
    }

    /// <summary>What asks, and what helps after a mistake.</summary>
    [Theory]
    [InlineData("AlphabetActionScript", "write-the-missing-capital-letter-of.own")]
    [InlineData("AnswerOnYourOwn", "Look at what the lamp shows you..own")]
    [InlineData("BuildAMonster", "Pick funny legs!.own")]
    [InlineData("FigurativeFinds", "look-for-like-or-as-8984e3.own")]
    [InlineData("FixItUp", "mira-la-palabra-de-color-rosa")]
    [InlineData("SyllableSplit", "every-syllable-has-a-vowel-sound-look-at-the-vowels-0a6db8.own")]
    [InlineData("UnderstandWhatIRead", "UWIR_26.own")]
    [InlineData("LecturaIndependiente", "tap-the-answer", Product.NT)]
    [InlineData("SuperLaboratorioDeLetras", "¡Elige las piernas!.own", Product.NT)]
    public void Who_speaks_the_other_language_at_home_is_helped_in_that(string activity, string said, Product product = Product.NVW)
    {
        using var play = new ActivityFixture(product);
        SessionData.Instance.SupportLanguage = product.Choose(Language.Spanish, Language.English);
        play.Open(activity, 1);
        AutomationManager.Instance!.SetAutomationModeFromInt((int)AutomationManager.Mode.IncorrectOnly);
        AutomationManager.Instance.IsOn = true;
        Assert.True(play.Stepped.PlayUntil(() => play.Spoken.Exists(clip => clip.StartsWith(said, StringComparison.Ordinal)), 120));
        AutomationManager.Instance.IsOn = false;
        if (AudioManager.Instance!.Voice is not AudioClipYieldable help) return; // it was a task, and has ended
        Assert.True(play.Stepped.PlayUntil(() => help.IsOver, 20) && !help.WasCutShort); // what comes next waits for it
    }

    [Theory]
    [InlineData("WordPartsPractice", Product.NVW, Language.Spanish, "Busca la parte", Language.Spanish)]
    [InlineData("WordPartsPractice", Product.NVW, Language.Arabic, "Find the strongest part", Language.English)]
    [InlineData("AcentuacionPractica", Product.NT, Language.English, "Find the strongest syllable", Language.English)]
    [InlineData("AcentuacionPractica", Product.NT, Language.Arabic, "Busca la sílaba", Language.Spanish)]
    public void A_notice_is_written_and_read_in_the_own_language_or_else_in_the_taught(string activity, Product product, Language own,
        string task, Language read)
    {
        using var play = new ActivityFixture(product);
        SessionData.Instance.SupportLanguage = own;
        play.Open(activity, 1);
        var notice = Scenes.FindAll<SmartText>().First(text => text.Text.StartsWith(task, StringComparison.Ordinal));
        Assert.Equal(read, notice.Get<ScreenReaderElement>()!.SpokenLanguage);
    }

    [Theory, InlineData(Language.English, "now-you-drag-the-bear"), InlineData(Language.Arabic, "ahora-tú-arrastra-el-oso")]
    public void Who_waits_is_asked_again_in_the_language_of_the_question(Language own, string said)
    {
        using var play = new ActivityFixture(Product.NT);
        SessionData.Instance.SupportLanguage = own;
        play.Open("FrasesDeLugarIntroduccion", 1);
        Assert.StartsWith(said, AudioManager.Instance!.TimeoutAudio![^1].Name, StringComparison.Ordinal);
    }

    [Fact]
    public void Who_knows_an_activity_can_have_what_is_no_longer_said_in_the_own_language()
    {
        using var play = new ActivityFixture(Product.NT);
        SessionData.Instance.SupportLanguage = Language.English;
        play.Open("CombinacionDeSilabasPractica", 1, timesThrough: 3);
        play.Stepped.Play(1);
        Assert.True(NavBarManager.Instance!.TranslateButtonEnabled);
    }

    /// <summary>
    /// Switched on in the middle of a question, as the settings do, in the language that is spoken. A word that is asked for by its sound
    /// alone, or is to be made of the answers, stays unwritten.
    /// </summary>
    [Theory]
    [InlineData("IdentifyRhymingWords", Product.NVW, "Tap the picture that rhymes with", true)]
    [InlineData("RimasPractica", Product.NT, "Toca el dibujo que rima con", true)]
    [InlineData("EscuchaYResponde", Product.NT, "Escucha. ¿Qué dibujo es?", true)] // a riddle doesn't name its answer
    [InlineData("PruebaDePalabras", Product.NT, "Toca la palabra que escuchas:", false)]
    [InlineData("CoolCars", Product.NVW, "Tap the car with the word", false)]
    [InlineData("VocalesPractica", Product.NT, "¿Qué vocal falta?", false)]
    public void Questions_have_captions(string activity, Product product, string instruction, bool isWordWritten)
    {
        using var play = new ActivityFixture(product);
        play.Open(activity, 1);
        play.Stepped.Play(0.5);
        GlobalEventManager.Instance!.Pause();
        var captions = SubtitleManager.Instance!;
        captions.EventRegisterState(true);
        GlobalEventManager.Instance.Resume();
        var read = new List<string>();
        Assert.True(play.Stepped.PlayUntil(() =>
        {
            var isShown = captions._subtitlePanel.Object.IsActive;
            var text = SmartText.StripTags(captions._subtitleText.Text);
            if (isShown && text != read.LastOrDefault()) read.Add(text);
            return read.Count > 0 && !isShown && !AudioManager.Instance!.AudioPlaying;
        }, 10));
        Assert.Equal(isWordWritten ? [instruction, AskedWord] : [instruction], isWordWritten ? read[..2] : read); // then come the answers
    }

    [Fact]
    public void What_helps_in_the_own_language_has_its_caption_in_that()
    {
        using var play = new ActivityFixture(Product.NVW);
        SessionData.Instance.SupportLanguage = Language.Spanish;
        play.Open("AnswerOnYourOwn", 1);
        SubtitleManager.Instance!.EventRegisterState(true);
        AutomationManager.Instance!.SetAutomationModeFromInt((int)AutomationManager.Mode.IncorrectOnly);
        AutomationManager.Instance.IsOn = true;
        Assert.True(play.Stepped.PlayUntil(() => play.Spoken.Exists(clip => clip.StartsWith("Look at what", StringComparison.Ordinal)), 20));
        play.Stepped.Frame();
        Assert.Equal("Mira lo que te muestra la lámpara.", SmartText.StripTags(SubtitleManager.Instance._subtitleText.Text));
    }

    [Fact]
    public void A_passage_is_pulled_anywhere_also_at_words_that_are_no_answer()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("FigurativeFinds", 2); // the first one fits on its sheet
        play.Stepped.Play(0.5);
        var passage = Scenes.Find<LinkedPassage>()!;
        var corner = passage.View!.Viewport!.WorldCorners()[0];
        Pull(Enumerable.Range(1, 20).Select(step => SyntheticPointer.PlaceOf(corner + new Vector3(0.3f, step * 0.1f, 0)))
            .First(place => !PointerInput.HitsAt(place).Any(hit => hit.Object!.GetAbove<Phrase>() != null)));

        var phrase = passage.Phrases[0].Object; // pulling it is no answer, and works when it has been judged
        for (var answers = 0; answers <= 1; answers++)
        {
            passage.View.VerticalPosition = 1;
            play.Stepped.Frame();
            Pull(SyntheticPointer.PlaceOf(phrase));
            Assert.Equal(answers, play.Machine.Get<int>("Attempt"));
            passage.View.VerticalPosition = 1;
            SyntheticPointer.Click(phrase);
            play.Stepped.Play(1);
        }

        void Pull(Vector2 from)
        {
            SyntheticPointer.Press(from);
            for (var step = 1; step <= 10; step++)
            {
                SyntheticPointer.Move(from + new Vector2(0, 10 * step));
                play.Stepped.Frame();
            }
            SyntheticPointer.Release();
            Assert.InRange(passage.View!.VerticalPosition, 0.1f, 0.95f);
            play.Stepped.Frame();
        }
    }

    [Fact]
    public void A_phrase_that_belongs_into_a_box_is_pulled_out_of_its_passage()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("LostCause", 1);
        play.Stepped.Play(1);
        var passage = Scenes.Find<LinkedPassage>()!;
        var phrase = passage.Phrases.First(phrase => CorrectAnswer.IsRight(phrase.Object)).Object;
        var way = new MotionPath([phrase.Position, Scenes.FindObject("effect")!.Position]);
        for (var drag = SyntheticPointer.Drag(way, 10); drag.MoveNext();) play.Stepped.Frame();
        Assert.True(Scenes.Find<LostCause>()!.IsDropRight);
        Assert.Equal(1, passage.View!.VerticalPosition);
    }

    /// <summary>The train went into the tunnel.</summary>
    [Fact]
    public void A_wrong_word_is_marked_where_it_was_tapped()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("VocrabIsland", 1);
        play.Stepped.Play(1);
        SyntheticPointer.Click(play.Cards.Single(card => CorrectAnswer.IsRight(card.Object)).Object);
        play.Stepped.Play(6);
        var sentence = Scenes.Find<VocrabIsland>()!._sentence;
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(sentence.GetWordPoints("the", 1)![1]));
        play.Stepped.Play(0.5);
        Assert.Contains("into <mark", sentence.HtmlEncodedText, StringComparison.Ordinal);
    }

    [Fact]
    public void A_long_passage_is_read_to_its_end_and_in_sight_with_a_sound_for_each_gap()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("ClozePassage", 1);
        play.Stepped.Play(4);
        play.Spoken.Clear();
        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        play.Stepped.Play(80);
        Assert.Equal(["A Kite to Say Sorry", "drop", "that the other was to blame."], play.Spoken.Where((_, i) => i is 0 or 2 or 3));
        Assert.EndsWith("“I found the fish.”", play.Spoken[^1]);
        Assert.InRange(Scenes.Find<LinkedPassage>()!.View!.VerticalPosition, 0, 0.01f);
    }

    /// <summary>Whoever reads along finds the next line where the last one was.</summary>
    [Fact]
    public void A_passage_whose_words_light_up_goes_on_line_by_line()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("FindingDetails", 1);
        play.Stepped.Play(4);
        var page = Scenes.Find<LinkedPassage>()!.View!.Content!.Object;
        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        List<float> places = [page.LocalPosition.Y];
        for (var i = 0; i < 40; i++)
        {
            play.Stepped.Play(0.5);
            places.Add(page.LocalPosition.Y);
        }
        Assert.InRange(places.Zip(places.Skip(1), (before, after) => after - before).Max(), 10, 80);
        var spoken = play.Spoken.Count;
        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        play.Stepped.Play(3);
        Assert.Equal(spoken, play.Spoken.Count); // a second tap ends it

        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        var text = Scenes.Find<LinkedPassage>()!.Get<SmartText>()!;
        Assert.True(play.Stepped.PlayUntil(() => text.HtmlEncodedText.Contains("<mark"), 10));
        Assert.Equal("", SmartText.StripTags(text.HtmlEncodedText.Split("<mark")[0])); // a third one begins anew, with the first word
        PointerInput.ReportFingerDown(1, Display.PlaceOf(Scenes.Find<LinkedPassage>()!.Phrases[0].Object));
        play.Stepped.Play(20);
        Assert.True(page.LocalPosition.Y > places[0] + 10); // also below a hand that lies there

        PointerInput.ReportFingerUp(1, default);
        var finger = Display.PlaceOf(Scenes.Find<LinkedPassage>()!.View!.Viewport!.Object);
        PointerInput.ReportFingerDown(2, finger);
        for (var i = 0; i < 80; i++)
        {
            PointerInput.ReportFingerMove(2, finger -= new Vector2(0, 2));
            var place = page.LocalPosition.Y;
            play.Stepped.Play(0.1);
            Assert.InRange(page.LocalPosition.Y, 0, place); // but never out of a hand that pulls it back
        }
    }

    /// <summary>By keys alone, and by ear.</summary>
    [Fact]
    public void A_gap_is_filled_from_a_list_that_takes_the_focus_and_gives_it_back()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("ClozePassage", 1);
        play.Stepped.Play(1);
        var said = KeyboardTargetTests.Listen();
        var passage = Scenes.Find<LinkedPassage>()!;
        for (var i = 0; i < 20 && Focus.Current != passage.Phrases[0].Object; i++) Press(Key.Tab);
        Assert.Contains("blank", said[^1]); // in its sentence
        Press(Key.Return);
        Press(Key.DownArrow);
        var word = said[^1];
        Assert.NotEqual(said[^2], word);
        Press(Key.Return);
        Assert.Equal((passage.Phrases[0].Object, word), (Focus.Current, said[^1]));
        Assert.Contains(word, passage.Get<SmartText>()!.Text);

        void Press(Key key)
        {
            Focus.Send(new(key));
            play.Stepped.Play(0.1);
        }
    }

    [Fact]
    public void Who_reads_a_passage_aloud_falls_silent_when_it_is_answered()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("FigurativeFinds", 1);
        play.Stepped.Play(4);
        SyntheticPointer.Click(Scenes.Find<PassageReader>()!.Object);
        play.Stepped.Play(3);
        play.Spoken.Clear();
        var right = Scenes.Find<LinkedPassage>()!.Phrases.First(phrase => phrase.Object.Name == "Just like a swallow");
        right._passage.View!.ScrollTo(right.Object.Rectangle!);
        SyntheticPointer.Click(right.Object);
        play.Stepped.Play(10);
        Assert.Equal(["the striker", "a swallow", "Just like a swallow"],
            play.Spoken.Take(4).Where((_, i) => i != 2)); // then what to do, and the answers
        Assert.DoesNotContain("<mark", right._passage.Get<SmartText>()!.HtmlEncodedText);
    }

    [Fact]
    public void A_child_that_taps_everywhere_gets_to_the_end()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("IdentifyRhymingWords", 1);
        var hub = GlobalEventManager.Instance!;
        for (var taps = 0; play.Completions == 0 && taps < 1000; taps++)
        {
            if (taps % 40 == 20) hub.Pause();
            SyntheticPointer.Click(new Vector2(Chance.Float(), Chance.Float()) * Screen.Size);
            play.Stepped.Play(Chance.Float(0, 0.4f));
            if (taps % 40 == 20) hub.Resume();
        }
        Assert.Equal(1, play.Completions);
        Assert.Empty(play.Problems);
    }

    [Theory, InlineData("MonsterBlend", Product.NVW, "Rocks"), InlineData("CombinacionDeSilabasPractica", Product.NT, "Cars")]
    public void Taps_beside_the_answers_dont_silence_the_parts_of_a_word(string activity, Product product, string things)
    {
        using var play = new ActivityFixture(product);
        play.Open(activity, 1);
        var parts = play.Machine.Get<SceneObject>(things)!.GetAllBelow<SmartText>().Select(label => label.Text).Where(text => text != "")
            .ToList();
        Assert.InRange(parts.Count, 2, 4);
        for (var taps = 0; taps < 60; taps++)
        {
            SyntheticPointer.Click(Screen.Size * new Vector2(0.97f, 0.5f));
            play.Stepped.Play(0.1);
        }
        Assert.Equal(parts, play.Spoken.TakeLast(parts.Count));
    }

    [Fact]
    public void Rocks_sing_on_after_a_pause()
    {
        using var play = new ActivityFixture(Product.NVW);
        play.Open("MonsterBlend", 1);
        var singing = Scenes.Find<SingingRocks>()!._singing;
        var rocks = play.Machine.Get<SceneObject>("Rocks")!.GetAllBelow<Sprite>();
        Assert.True(play.Stepped.PlayUntil(() => rocks[1].Picture == singing, 20));
        GlobalEventManager.Instance!.Pause();
        play.Stepped.Play(1);
        GlobalEventManager.Instance.Resume();
        Assert.True(play.Stepped.PlayUntil(() => rocks[^1].Picture == singing, 3));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_auto_player_gets_to_the_end_right_or_wrong(bool isRight)
    {
        using var play = new ActivityFixture(Product.NT);
        play.Open("RimasPractica", 2);
        var player = AutomationManager.Instance!;
        player.SetAutomationModeFromInt((int)(isRight ? AutomationManager.Mode.CorrectOnly : AutomationManager.Mode.IncorrectOnly));
        player.IsOn = true;
        Assert.True(play.Stepped.PlayUntil(() => play.Completions == 1, 60), play.Machine.Describe());
        Assert.Equal(isRight ? 8 : 0, Answers.Instance.GetQuestionInfoById("Rimas")!.TimesCorrectlyAnswered);
    }

    [Fact]
    public void Only_one_answer_rhymes()
    {
        var words = File.ReadLines(Source("src/Baker/Tables/words.tsv")).Skip(1).Select(line => line.Split('\t')).ToList();
        Dictionary<string, string> Column(int word, int rhyme) => words.Where(cells => cells[word] != "" && cells[rhyme] != "")
            .ToDictionary(cells => cells[word], cells => cells[rhyme]);
        Check("English/IdentifyRhymingWords", "TargetWord", "RhymingWord", Column(0, 9), Column(0, 10));
        var spanish = Column(2, 13);
        Check("Spanish/RimasPractica", "Rhyme", "Target", spanish,
            spanish.ToDictionary(entry => entry.Key, entry => string.Concat(entry.Value.Where("aeiou".Contains))));

        static void Check(string activity, string wordKey, string rightKey, Dictionary<string, string> rhymes,
            Dictionary<string, string> vowels)
        {
            foreach (var question in Questions.Datasets(activity).SelectMany(dataset => dataset))
            {
                string word = question[wordKey], right = question[rightKey];
                Assert.NotEqual(word, right);
                Assert.Equal(rhymes[word], rhymes[right]);
                foreach (var wrong in new[] { "Distractor1", "Distractor2" }.Select(key => question[key]))
                    Assert.True(rhymes[wrong] != rhymes[word] && vowels[wrong] != vowels[word], $"{word}: {wrong}");
            }
        }
    }

    static string Source(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../..", file);
}
