using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json.Nodes;
using NV.Activities;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Managers;
using NV.Player;
using NV.Services;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Questions with more parts than any of the activity's own, longer ones, and others that lack something.</summary>
public sealed class OddWordTests : IDisposable
{
    SteppedApplication? _application;

    SteppedApplication Application => _application ??= new(BakedContent.Folder);

    public void Dispose() => _application?.Dispose();

    /// <param name="changes">What the first question of the dataset says instead; a number before it is that of a later one.</param>
    /// <param name="parts">All can be seen at the same time.</param>
    [Theory]
    [InlineData("AcentuacionPractica", "CorrectWord1Syllables=e|lec|tro|do|més|ti|cos; CorrectWord1StrongSyllable=5",
        "e lec tro do més ti cos")]
    [InlineData("LetsBounce", "3:Word=", "s t ar r ai n")]
    [InlineData("PuntosYRazonesIntroduccion", "TextEnglish=; TextSpanish=Leo.", "Leo.")] // the scene shows the Spanish text alone
    [InlineData("SoundChase", "Word=strengths; Sounds=s|t|r|e|ng|th|s; SoundAudioNames=s|t|r|e|ng|th|s", "s t r e ng th")]
    [InlineData("CombinacionDeSonidosIntroduccion",
        "TargetWord=estrella; NumberOfSounds=5; Sound1=e; Sound2=s; Sound3=t; Sound4=r; Sound5=ella", "e s t r ella")]
    [InlineData("MegaNibbits", "TargetWord=responsibility; Syllables=re-spon-si-bil-i-ty", "re spon si bil i ty")]
    [InlineData("MultiDecoderActivity", "TargetWord=honest; Syllables=hon-<#>e</#>-st", "hone st")] // a silent part has no slice
    [InlineData("CuentaSilabas", "TargetWord=electrodomésticos; OfLightedButtonsToDisplay=7")]
    [InlineData("SyllableCount", "TargetWord=responsibility; CorrectAnswer=6")]
    [InlineData("ALeer", "TargetWords=mariposa|abuela; TargetSentence1=¡La mariposa vuela despacio sobre las flores rojas de mi abuela!",
        "¡La mariposa vuela despacio sobre las flores rojas de mi abuela!")]
    [InlineData("GramaticaIntroduccionG2", "TargetWords=ventana|gato|luna|viento|hoja|niña", "ventana gato luna viento hoja")]
    [InlineData("Grabasilabas",
        "TargetWord=electrodomésticos; TargetWordwithBlanks=__ectrodomésticos; CorrectFirstLetter=e; CorrectSecondLetter=l; "
            + "VowelsToDisplay=e|l|a|i|o|u|m|d", "e l a i o u m d")]
    [InlineData("SilabasIntroduccion", "TargetWord=tigre; TargetSyllable1=ti; TargetSyllable2=gre; DisabledVowel=i", "t i g r e")]
    [InlineData("WordChop", "WordAltText=responsibility; SuffixAltText=ity", "r e s p o n i b l t y")]
    [InlineData("SyllableStory", "TargetWord=responsibility; Syllables=re_spon_si_bil_i_ty", "r e s p o n i b l t y")]
    [InlineData("PalabrasCompuestasPracticaG2",
        "TargetSentence=El electrodoméstico es nuevo.; TargetWord=electrodoméstico; BaseWord1=electro; BaseWord2=doméstico",
            "l c t r o d m é s i")]
    [InlineData("SemillasCulturales", "Scene2Fact1GraphicCoordinates=; Scene2Fact2GraphicCoordinates=; Scene2Fact3GraphicCoordinates=")]
    [InlineData("ShowWhatYouKnow_Secondary", "TargetWord=wug")] // no table has a sentence for it
    [InlineData("RaicesCulturales", "Corrects=maíz|papa|quinua|ají; QuestionType=MultiSelect; Distractors=uvas|arroz",
        "maíz papa quinua ají")]
    public void Boards_make_as_many_places_as_a_question_has(string activity, string changes, string parts = "") =>
        Assert.DoesNotContain(Play(activity, changes, parts), line => line.Contains("Exception", StringComparison.Ordinal));

    /// <summary>No wrong answers, no right one, a word that the scene knows nothing of, one that isn't in its sentence …</summary>
    [Theory]
    [InlineData("CoolCars", "Distractor1=; Distractor2=")]
    [InlineData("RimasPractica", "Target=")]
    [InlineData("AffixAction", "PrefixOptions=")]
    [InlineData("CreateAComic", "SecondText=")] // the other panels are still answered
    [InlineData("ExcellentEditor", "Mistake1Fix=")]
    [InlineData("ExcellentEditor", "Mistake1Fix=365")] // there are no keys for it
    [InlineData("GalacticGoal", "1:TargetWord=")] // its sentence is still completed
    [InlineData("CompoundWorld", "TargetSentence=Careful, it is hot.")]
    [InlineData("SyllableStory", "TargetWord=rhythm; Syllables=rhy_thm")]
    [InlineData("VocalesPractica", "TargetVowel=y")]
    [InlineData("MapaDelCuentoPracticaG2", "1:Target=")]
    [InlineData("VocabularioAcademicoIntroduccionG2", "TargetWord=")] // one coin for three answers
    [InlineData("DictadosPractica", "GrammarExample2=")] // the other sentences are still dictated
    [InlineData("GramaticaPrueba", "Target1=; Target2=; Target3=; Target4=")]
    [InlineData("CaracteristicasdelTextoPractica", "1:TargetClickableText=un dragón")] // it stands on no page
    [InlineData("DividiendoSilabasPractica", "Word=electrodomésticos; NumberofSyllables=7; Parts=e|lec|tro|do|més|ti|cos")]
    public void What_cannot_be_asked_is_passed_over(string activity, string changes)
    {
        Assert.Single(Play(activity, changes), line => line.StartsWith("Question ", StringComparison.Ordinal)
            && line.Contains("can't be asked, and is passed over", StringComparison.Ordinal));
        var bar = ProgressManager.Instance!;
        Assert.True(bar.ProgressElements.Count > 2 && (bar.IsProgressBar
            || bar.ProgressElements.TrueForAll(step => step.State == ProgressState.Correct)));
    }

    /// <summary>A part that a question can do without takes nothing else with it; one more belongs to the answer.</summary>
    [Theory]
    [InlineData("GramaticaIntroduccionG2", "Paragraph=; Example2Sentence=")]
    [InlineData("DictadosPractica", "GrammarRuleTitle=; GrammarRuleDescription=")]
    [InlineData("LluviaDePalabras", "2:TargetWord1=")]
    [InlineData("LostCause", "Causes=Its body is so soft. | It has eight arms.; 1:Passage=")]
    [InlineData("GoForTheGold", "Target=wug")] // no table has it
    [InlineData("FindTheWord", "PageNumber=; GlossaryWordPermutations=; 1:GlossaryWordPartOfSpeech=")]
    [InlineData("ListeningWithaPurpose", "PassageTitle=; Distractor1=; 1:Answer=")]
    [InlineData("ListeningWithaPurpose", "PassageTitle=The Wug; Question=Who is the wug?")] // no text is about it
    [InlineData("FixItUp", "CorrectDotPosition=; FullWord1=")]
    [InlineData("IntroToLiteralQuestions", "1:QuestionText=")]
    [InlineData("NameThatWordRefresh", "Target=wug")]
    [InlineData("AffixAction", "SpellingMarks=unhapp||ness; 1:SpellingMarks=ru|x|er")] // nothing new to tap
    [InlineData("ThinkAloud", "BookQuestion=Why is the wug blue?")] // there is no picture of it
    [InlineData("CreateAComic", "FirstText=Is that a wug?")]
    [InlineData("FluentReader", "BookTitle=")]
    [InlineData("GalacticGoal_Secondary", "FullSentence=; ClozeSentence=")]
    [InlineData("SortCourt", "2:ID=option2; 3:ID=option1; 7:ID=option6")] // both in the first category
    [InlineData("SyllableStory", "Picture=")]
    [InlineData("SayWhat", "1:CorrectPhrase=")]
    [InlineData("PutItThere", "SlotNames=on the table")]
    [InlineData("MyKindOfArt", "PartOfSpeech=")]
    [InlineData("TimeSeekers", "StoryPages=")]
    [InlineData("VowelExplorer", "1:TargetGraphicAltText=; IsDemo=")]
    [InlineData("WriteItOut", "PassageTitle=")]
    [InlineData("TuneIn", "Question=Who is the wug?")]
    [InlineData("WhatShouldYouSay", "QuestionId=A wug sneezes.")]
    [InlineData("SinonimosYAntonimosIntroduccion", "DragAndDropColumnA=uno|dos|tres|cuatro; DragAndDropColumnB=one|two|three|four")]
    [InlineData("MapaDelCuentoPractica", "TargetText=una bruja")]
    [InlineData("TemaPrincipalPractica", "Passage=Los pulpos abren frascos. Son listos.")]
    [InlineData("TemaPrincipalIntroduccion", "Paragraph=Los pulpos abren frascos. Son listos.; Distractor1=")]
    [InlineData("VocalesPractica", "Word=murciélago; TargetVowel=e")]
    [InlineData("VocabularioDeLecturaPractica", "Pictures=semilla|huella")]
    [InlineData("ficcionynoficcionpractica", "IsFictionOrNonFiction=Fiction; 1:IsFictionOrNonFiction=NonFiction")]
    [InlineData("PuntosYRazonesPractica", "Razón3=; Razón4=; Distractor1Spanish=")]
    [InlineData("PrefijosYSufijosIntroduccion", "SentenceBeforeBreak=")]
    [InlineData("LetrasYRanitas", "Review=; SkillName=Letras")]
    [InlineData("PalabrasCompuestasIntroduccion", "1:FirstWordPart=gira; 1:SecondWordPart=discos; 1:TargetWord=giradiscos")]
    public void The_rest_is_asked(string activity, string changes)
    {
        string[] faults = ["can't be asked", "no question that can be asked", "Exception"];
        Assert.DoesNotContain(Play(activity, changes), line => faults.Any(fault => line.Contains(fault, StringComparison.Ordinal)));
        Assert.All(ProgressManager.Instance!.ProgressElements, step => Assert.Equal(ProgressState.Correct, step.State));
    }

    /// <summary>What needs it is left out, and everything else of the question is asked.</summary>
    /// <param name="lost">How many exercises.</param>
    [Theory]
    [InlineData("CompoundWorld", "TargetSentence=; 1:CorrectAnswer=; 2:TargetBaseWord1=", 3)]
    [InlineData("FindingDetails", "PassageTitle=; FindDetailsPrompt=; 1:Correct=", 1)]
    [InlineData("WordChop", "IntroQuestionCorrect=", 1)]
    [InlineData("InferenceInvestigations", "InferencePrompt=", 1)]
    [InlineData("VocabLabIntroduction", "Definition=; 1:Sentence=", 0)]
    [InlineData("VocabLabPractice", "WordDefinitions=", 0)]
    [InlineData("VocabularioDeLecturaIntroduccionG2Cards", "ExampleSentence=; 1:Beginning1=", 0)]
    [InlineData("VocabularioAcademicoIntroduccionG2", "ParagraphText=", 1)] // its coin is earned by the others
    public void A_missing_text_costs_what_needs_it_alone(string activity, string changes, int lost)
    {
        Assert.Equal(lost, Play(activity, changes).Count(line =>
            line.Contains("can't be asked, and is passed over", StringComparison.Ordinal)));
        Assert.All(ProgressManager.Instance!.ProgressElements, step => Assert.Equal(ProgressState.Correct, step.State));
    }

    /// <summary>Its author reads which question it is, which field, and what is wrong with that.</summary>
    [Theory]
    [InlineData("QuitandoSilabasPractica", "1:ShortenedWord=", "'ShortenedWord' is missing.")]
    [InlineData("RimasPractica", "1:Distractor1=; 1:Distractor2=calabaza", "there is no wrong answer beside “calabaza”; "
        + "'Rhyme' is “casa”, 'Target' is “calabaza”, 'Distractor1' is empty, 'Distractor2' is “calabaza”.")]
    public void The_log_says_why(string activity, string changes, string reason) =>
        Assert.Contains("Question 2 of dataset 1 can't be asked, and is passed over: " + reason, Play(activity, changes));

    /// <summary>No question of the dataset has these fields: what they would say can be found out, or goes without saying.</summary>
    [Theory]
    [InlineData("AConjugarRepaso", "Conjugation")]
    [InlineData("BookBreakComprehension", "BookTitle")]
    [InlineData("CombinacionDeSonidosIntroduccion", "TargetWord", "NumberOfSounds")]
    [InlineData("ConectandoLaLectura", "Book")]
    [InlineData("CuentaSilabas", "OfLightedButtonsToDisplay")]
    [InlineData("dividiendosonidosintroduccion", "NumberOfSounds")]
    [InlineData("DividiendoSilabasPractica", "Word", "Other")]
    [InlineData("DividiendoSonidosPractica", "Word", "Parts", "Other")]
    [InlineData("EscuchaYResponde", "PromptType", "Image3AltText", "Image4AltText")]
    [InlineData("FrasesDeLugarPractica", "Sentence", "ItemPicture", "Phrases")]
    [InlineData("FrasesDeLugarPrueba", "Sentence", "Phrase")]
    [InlineData("GramaticaPrueba", "Prompt")]
    [InlineData("PrefijosYSufijosPractica", "SentenceBeforeBreak")]
    [InlineData("QuitandoSonidosPractica", "InitialWord", "TargetPhonemeLocation")]
    [InlineData("RecognizeEverydayWords", "TargetWordAltText")]
    [InlineData("RecordingStudio", "VideoAltText")]
    [InlineData("SilabasPicaPica", "TargetWord")]
    [InlineData("SinonimosYAntonimosPractica", "SynonymOrAntonym")]
    [InlineData("StoryInventory", "QuestionType")]
    [InlineData("SoundCheckScript", "Word")]
    [InlineData("SyllableCount", "CorrectAnswer")]
    [InlineData("VocabularioAcademicoIntroduccion", "ContextSentence", "NounwithArticle")]
    [InlineData("VocabularioAcademicoPractica", "Definition")]
    [InlineData("VocabularioDeLecturaIntroduccionG3to5", "TargetSynonym", "TargetExplanation", "ExampleSentence", "TargetQuestion")]
    [InlineData("VocabularioDeLecturaPractica", "Pictures")]
    [InlineData("VocrabIsland", "ClickableWordinSentence")]
    [InlineData("VowelExplorer", "SkillName")]
    public void The_rest_says_enough(string activity, params string[] missing)
    {
        string[] faults = ["can't be asked", "left out", "Exception"];
        var log = Play(Application, activity, 1, json =>
        {
            var all = JsonNode.Parse(json)!;
            foreach (var record in RecordsOf(all, 1))
                foreach (var field in missing) record.Remove(field);
            return all.ToJsonString();
        });
        Assert.DoesNotContain(log, line => faults.Any(fault => line.Contains(fault, StringComparison.Ordinal)));
        Assert.DoesNotContain(TrackingManager.Instance!.Uploaded?.ScoreData ?? [], question => question.Attempts.Exists(attempt => !attempt.Correct));
    }

    /// <summary>Authors write the same thing in more than one way.</summary>
    [Theory]
    [InlineData("MatchItUp", "Word=cat; WordExamples1=The cats purr.; WordExamples2=A ____ purrs.; WordExamples3=Cat, come here!")]
    [InlineData("GramaticaPractica", "Prompt=___ luna brilla.; 1:Prompt=Mira la luna.; 1:Target=la")]
    [InlineData("SilabasPracticaAvanzada", "Passage=La __sa es roja.")]
    [InlineData("MatchItUp", "Word=cat; WordExamples1=It purrs.")] // whatever means the word will do
    [InlineData("NoteThis", "Sentence=I see ___ dog.")]
    [InlineData("WordCup", "1:SentenceWithBlank=A … purrs.")]
    [InlineData("TextoYContextoPractica", "OriginalPrompt=Hay … en el jardín.")]
    [InlineData("InferenceInvestigations", "Passage=Sam yawned. He rubbed his eyes.; Clues=Rubbed his eyes.|sam yawned.")]
    [InlineData("SillyAnimals", "TargetWord1=Float; TargetWord3=balance")]
    [InlineData("ShadesOfMeaningPractice", "ClozePassage=It was cold! Was it ____? My hair was ___. I had something hot.")]
    [InlineData("Symphoneme", "AddDeleteSubstitute=addition; 1:AddDeleteSubstitute=; 2:AddDeleteSubstitute=delete; 3:NumberElkonin=")]
    [InlineData("VocrabIsland", "1:ClickableWordinSentence=Storm; 1:Sentence=Storms blew our tent over.")]
    [InlineData("SilabasPracticaAvanzada", "Passage=Un libro rojo.; 1:Passage=La ca__ come del ti__.; 1:CorrectSyllables=bra|gre")]
    [InlineData("GramaticaPractica", "Prompt=¿Cuál es el plural de pez?; 1:Prompt=____ más.; 2:Prompt=")]
    [InlineData("VocabularioDeLecturaPracticaG2", "ContextSentencefromintro=Los charcos son hondos.; TargetWordText=charco")]
    [InlineData("VocabularioAcademicoIntroduccionG2", "ParagraphText=Hoy ___ pan. Ayer ___ agua.; Correctblank=2")]
    public void However_it_is_written_it_is_asked(string activity, string changes) => The_rest_is_asked(activity, changes);

    [Theory]
    [InlineData("A ____ barks… and ___ runs.", "A … barks... and … runs.")]
    [InlineData("A … barks.", "A … barks.")]
    [InlineData("A ... barks.", "A … barks.")]
    [InlineData("Wait... A … isn't a dog.", "Wait... A … isn't a dog.")]
    [InlineData("A big d… barks.", "A big d… barks.")]
    [InlineData("Wait… Dog, the dogfish isn't a dog.", "Wait... Dog, the dogfish isn't a ….")]
    [InlineData("Dogs bark.", "…s bark.")]
    [InlineData("The dogfish swims.", "The dogfish swims.")]
    [InlineData("She hopped away.", "She …ped away.", "hop")]
    [InlineData("She is hoping.", "She is ….", "hope")]
    [InlineData("He is being good.", "He is being good.", "bed")]
    public void A_gap_is_known_however_it_is_written(string text, string opened, string word = "dog") =>
        Assert.Equal(opened, Gaps.Open(text, word));

    /// <summary>Whatever its capital is in the data, a word has the one that it needs in its gap.</summary>
    [Theory]
    [InlineData("The brave girl ran.", "Brave", "brave")]
    [InlineData("Brave people help.", "brave", "Brave")]
    [InlineData("… people help the brave.", "brave", "Brave")]
    [InlineData("I saw … at the brave lion.", "Brave", "Brave")]
    public void A_word_fits_into_its_gap(string text, string word, string fitting) =>
        Assert.Equal(fitting, Gaps.Fitting(Gaps.Open(text, word), Gaps.Taken(text, word)));

    /// <summary>Each question shows its own sentences, also where those of the one before had phrases to be tapped.</summary>
    [Fact]
    public void Phrases_are_gone_with_their_sentence() => Play(Application, "UnderstandingContext", 1, json =>
    {
        var all = JsonNode.Parse(json)!;
        foreach (var record in RecordsOf(all, 1))
            record["Clues"] = new JsonArray([.. record["Context"]!.AsArray()
                .Select(sentence => new JsonArray(string.Join(' ', $"{sentence}".Split(' ').Take(2))))]);
        return all.ToJsonString();
    });

    /// <summary>Whatever the order of its words is.</summary>
    [Theory]
    [InlineData("TargetWord1=nibble; TargetWord3=balance"), InlineData("TargetWord1=gallop; TargetWord2=balance; TargetWord3=nibble")]
    public void The_animal_that_shows_a_word_is_right(string changes)
    {
        var application = Application;
        ChangeData("SillyAnimals", json => Changed(json, changes));
        Assert.True(application.Open("SillyAnimals", 1));
        application.Stepped.Play(2);
        var right = Scenes.Find<ChoiceBoard>()!.RightCard;
        Assert.EndsWith(right.Word, right._thing!.Picture!.Name, StringComparison.Ordinal);
    }

    /// <summary>Films are named after the questions' numbers, whatever the order of these is.</summary>
    [Fact]
    public void A_film_has_its_own_sentence_below()
    {
        var application = Application;
        ChangeData("ShowWhatYouKnow", json => Changed(json, "QuestionNumber=2; 1:QuestionNumber=1"));
        Assert.True(application.Open("ShowWhatYouKnow", 1));
        Assert.True(application.Stepped.PlayUntil(() =>
            Scenes.Find<GappedSentence>()?.Word.EndsWith("over me.", StringComparison.Ordinal) == true, 30));
        Assert.DoesNotContain(Play("ShowWhatYouKnow", "2:QuestionNumber=1"), // two may have the same film
            line => line.Contains("has no item", StringComparison.Ordinal));
    }

    [Fact]
    public void A_journey_tells_the_story_that_it_asks_about()
    {
        var application = Application;
        ChangeData("TimeSeekers", json => Changed(json, "Text=A goat sold clocks."));
        Assert.True(application.Open("TimeSeekers", 1));
        Assert.True(application.Stepped.PlayUntil(() =>
            Scenes.Find<StoryTime>()?._text.Text.StartsWith("A goat sold clocks.", StringComparison.Ordinal) == true, 60));
    }

    /// <summary>Every second field comes from another program, or from somebody who has other capitals and full stops.</summary>
    [Theory]
    [InlineData("ContextClues")]
    [InlineData("EvidenceNeeded")]
    [InlineData("FindingDetails")]
    [InlineData("SolveIt")]
    [InlineData("SyllableSplit")]
    [InlineData("TimeSeekers")]
    [InlineData("AlphabetActionScript", 1)]
    [InlineData("SpecialEffectsScript", 1)]
    [InlineData("UnderstandingContext", 1)]
    [InlineData("SolveIt", 2)]
    public void The_same_words_are_the_same_whoever_wrote_them(string activity, int way = 0)
    {
        string[] faults = ["can't be asked", "left out", "isn't asked about", "was not found", "Exception"];
        var log = Play(Application, activity, 1, json => new QuestionFields(json).All.Where((_, i) => i % 2 == 0)
            .Aggregate(json, (text, field) => new QuestionFields(text).Respelled(field.Name)[way]),
            mode: AutomationManager.Mode.IncorrectOnly);
        Assert.DoesNotContain(log, line => faults.Any(fault => line.Contains(fault, StringComparison.Ordinal)));
    }

    /// <summary>Whoever is wrong is helped by what there is, and goes on.</summary>
    [Theory]
    [InlineData("NameThatWord", "VideoName=; 1:VideoName=lost-film")]
    [InlineData("NameThatWord_Secondary", "VideoName=; 1:VideoName=lost-film")]
    [InlineData("WhatShouldYouSay", "QuestionId=7; Distractor0Video=lost-film; 1:CorrectVideo=lost-film")]
    [InlineData("AnswerOnYourOwn", "Page=0; 1:Page=70; StartingPageNumber=70")]
    [InlineData("SpellBallShowdown", "TargetWord=ice cream; Letters=icecreampnl")]
    public void What_should_help_may_be_missing(string activity, string changes)
    {
        var log = Play(Application, activity, 1, json => Changed(json, changes), mode: AutomationManager.Mode.IncorrectOnly);
        Assert.DoesNotContain(log, line => line.Contains("Exception", StringComparison.Ordinal));
        Assert.DoesNotContain(ProgressManager.Instance!.ProgressElements, step => step.State == ProgressState.Incomplete);
    }

    /// <summary>The word before it has used up its own.</summary>
    [Fact]
    public void A_word_without_a_number_of_moves_can_be_tried_again()
    {
        Play(Application, "AffixAction", 1, json => Changed(json, "1:AvailableMoves=0"), mode: AutomationManager.Mode.IncorrectOnly);
        var word = TrackingManager.Instance!.Uploaded!.ScoreData.First(question => question.Targets.Contains("run"));
        Assert.True(word.Attempts.Count > 1);
    }

    [Theory]
    [InlineData("LasLetrasYSusSonidos", "TargetLetter=p; TargetWord=pez", "pan")] // dataset 1 has another letter
    [InlineData("LasLetrasYSusSonidos", "TargetLetter=ñ; TargetWord=ñandú", "ñandú")]
    [InlineData("SilabasPicaPica", "TargetWord=gato; TargetWithBlanks=__to; TargetSyllable=; Distractor1=pa; Distractor2=me", "gato")]
    [InlineData("FrasesDeLugarIntroduccion", "ReviewText=El oso está encima.; 1:ReviewText=Debajo de; 2:ReviewText=junto a la mesa",
        "encima", "debajo de", "junto a la mesa")]
    [InlineData("VocabularioDeLecturaPractica", "VocabularyWordSpanish=huella; Pictures=huella|cueva", "huella")]
    [InlineData("QuitandoSonidosPractica", "TargetPhonemeLocation=Primero", "[p]ala")]
    [InlineData("VocabularioDeLecturaPruebaG3to5", "ClozePassage=; Synonym=feliz; TypeOfQuestion=Sinónimo", "feliz")]
    [InlineData("VocabularioDeLecturaPractica",
        "VocabularyWordSpanish=wug; DefinitionSpanish=Nadie lo sabe.; Pictures=wug|semilla|huella", "wug")]
    [InlineData("EscribeConmigo", "TargetWordNoAccent=gato; TargetWordwithCorrectAccents=; AvailableLetters=a|g|m|o|t", "gato")]
    [InlineData("PuntosYRazonesIntroduccion", "QuestionType=Razon; ChoiceAText=Un punto; ChoiceBText=Una razón", "Una razón")]
    [InlineData("PalabrasCompuestasPracticaG2",
        "TargetSentence=Ciempiés hay muchos.; TargetWord=ciempiés; BaseWord1=cien; BaseWord2=pies", "Ciempiés", "ciem piés")]
    [InlineData("TextoYContextoPractica", "FinalText=Camila lleva un libro.; AllCorrectTarget=una pelota|un libro|un gorro", "un libro")]
    public void What_the_data_name_is_right(string activity, string changes, params string[] right)
    {
        Play(activity, changes);
        Assert.Empty(right.Except(TrackingManager.Instance!.Uploaded!.ScoreData.SelectMany(question => question.Targets)));
    }

    [Theory]
    [InlineData("GramaticaPracticaG2")]
    [InlineData("LightItUp")]
    [InlineData("WordPartsPractice")] // whose words come in any order
    public void An_answer_counts_for_the_skill_of_its_question(string activity)
    {
        Play(activity, "SkillName=Skill 1; 1:SkillName=Skill 2; 2:SkillName=Skill 3");
        var asked = TrackingManager.Instance!.Uploaded!.ScoreData;
        foreach (var number in (string[])["1", "2", "3"])
            Assert.Equal("Skill " + number, asked.Find(question => question.QuestionIdentifier == number)!.SkillName);
    }

    /// <summary>Whoever has to find out what a pillar says doesn't hear it before.</summary>
    [Fact]
    public void What_is_left_blank_is_not_read_aloud()
    {
        var log = Play("IntroToMainIdea", "Details=Wugs hop.|Wugs sing.|Wugs nap.; BoxToLeaveBlank=2");
        Assert.Equal((true, false, true), (IsRead("Wugs hop."), IsRead("Wugs sing."), IsRead("Wugs nap.")));

        bool IsRead(string text) => log.Exists(line => line.Contains(text, StringComparison.Ordinal));
    }

    /// <summary>The data say whether a question and its answers are read aloud, or left to the child.</summary>
    [Theory]
    [InlineData("true", 2), InlineData("false", 0)]
    public void A_question_may_be_for_reading(string isHeard, int said)
    {
        var (application, heard) = (Application, new List<string?>());
        ChangeData("UnderstandWhatIRead", json => Changed(json, "PlaysQaAudio=" + isHeard));
        Assert.True(application.Open("UnderstandWhatIRead", 1, new() { ["Segment"] = "Pre" }));
        AudioManager.Instance!.AudioQueued += (_, sound) => heard.AddRange(sound.AudioToPlay.Select(clip => clip?.Name));
        application.Stepped.Play(30);
        Assert.Equal(said, heard.Intersect(["What do you think the yak will do next?", "It will take a nap."]).Count());
    }

    [Theory, InlineData(24), InlineData(25)] // lines in order, a sentence of a text
    public void A_test_that_is_left_has_no_say_about_the_check_of_the_next_scene(int dataset)
    {
        var (application, check) = (Application, NavBarManager.Instance!.NavbarNextButton);
        Assert.True(application.Open("PreAndPlacementTest", dataset));
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<MultiAnswerBase>() != null, 60));
        application.Stepped.Play(8);
        Scenes.Find<MultiAnswerBase>()!.Automate(true);
        Assert.True(application.Stepped.PlayUntil(() => check.IsOn, 30));
        Assert.True(application.Open("CoolCars", 1));
        application.Stepped.Play(0.5);
        Assert.False(check.IsOn);
    }

    /// <summary>Lines begin in a wrong order, which can be handed in, but nothing should lead a child to do that.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_check_glows_once_a_line_has_been_moved_but_not_in_the_next_scene(bool isMoved)
    {
        var application = Application;
        ChangeData("NewsbreakComprehension", json => Changed(json, "QuestionType=sequence"));
        Assert.True(application.Open("NewsbreakComprehension", 1));
        var bar = NavBarManager.Instance!;
        var (check, pulse) = (bar.NavbarNextButton, bar.NavbarNextButton.Get<PulseScale>()!);
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Find<Sheet>() is { TrackSelected: true } && check.IsOn, 60));
        Assert.Equal((false, false), (bar._nextHalo.IsOn, pulse.IsOn));
        if (isMoved) Scenes.Find<OrderableList>()!.Automate(true);
        application.Stepped.Play(0.5);
        Assert.Equal((isMoved, isMoved), (bar._nextHalo.IsOn, pulse.IsOn));
        Assert.True(application.Open("CoolCars", 1));
        application.Stepped.Play(0.5);
        Assert.Equal((false, false, true), (check.IsOn, pulse.IsOn, bar._nextHalo.IsOn)); // as in any that begins
    }

    /// <summary>It is a part of the question: the answers make room for it.</summary>
    [Fact]
    public void A_picture_stands_above_four_answers_too()
    {
        var application = Application;
        ChangeData("UnderstandWhatIRead", json => Changed(json, // only the fourth question has one
            "3:Question=; 4:Question=; 5:Question=; 6:Answers=the cat|the ram|the yak|Pam and her very old dad"));
        Assert.True(application.Open("UnderstandWhatIRead", 1));
        application.Stepped.Play(16);
        var quiz = Scenes.Find<UnderstandWhatIRead>()!;
        var answers = quiz._choicesObject.GetAllBelow<BoxCollider>();
        Assert.True(quiz._graphicOrganizer.Object.IsActive);
        Assert.Equal(4, AnswersBelow());
        quiz.Place(Scenes.FindAll<Sprite>().MaxBy(sprite => sprite.Bounds.Size.X)!.Picture); // which may have any size
        Assert.Equal(4, AnswersBelow());

        int AnswersBelow() => answers.Count(answer => answer.Bounds.Max.Y < quiz._graphicOrganizer.Bounds.Min.Y);
    }

    /// <summary>No such dataset, or none of its questions can be asked: neither the child nor the sequencer has done anything.</summary>
    [Theory]
    [InlineData("CoolCars", 99)]
    [InlineData("RimasPractica", 1, "Target=; 1:Target=; 2:Target=; 3:Target=; 4:Target=; 5:Target=; 6:Target=; 7:Target=")]
    [InlineData("VocabDash_Generic", 99)]
    [InlineData("SyllableStory", 99)] // has a step more than questions
    [InlineData("Velosilabas", 99)]
    [InlineData("SemillasCulturales", 99)]
    [InlineData("SilibasCaprichosas", 99)]
    [InlineData("RescatandoLetrasYMarcianos", 99)]
    [InlineData("NewsbreakEsp", 99)]
    [InlineData("EstrategiasTexto", 99)]
    [InlineData("PalabrasCompuestasPractica", 99)]
    [InlineData("EstrategiasDeLecturaIntroduccion", 99)]
    [InlineData("TesoroDeLetrasSubmarinas", 99)]
    [InlineData("SortCourt", 1, "7:TargetID=category1; 8:TargetID=category1; 9:TargetID=category1; "
        + "10:TargetID=category1; 11:TargetID=category1")]
    public void Nothing_to_ask_is_no_finished_activity(string activity, int dataset, string changes = "")
    {
        var (application, failures, isComplete) = (Application, new List<string>(), false);
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => isComplete = true;
        if (changes != "") ChangeData(activity, json => Changed(json, changes));
        Diagnostics.Instance!.HardFailed += (_, e) => failures.Add(e.Value);
        Assert.True(application.Open(activity, dataset));
        application.Stepped.Play(20);
        Assert.Contains("no question that can be asked", Assert.Single(failures), StringComparison.Ordinal);
        Assert.False(isComplete);
    }

    /// <summary>What the services send may have fields, list items and questions more than ours, or less.</summary>
    [Fact]
    public void Every_activity_plays_data_with_more_and_less_in_them()
    {
        var faults = new ConcurrentBag<string>();
        SteppedApplication.ForEach(Catalogue.Load(BakedContent.Folder).Activities
            .Where(activity => !_needTheirOwn.Contains(activity.Activity)), activity =>
        {
            using var application = new SteppedApplication(BakedContent.Folder);
            var dataset = activity.Played[0];
            try
            {
                var log = Play(application, activity.Activity, dataset, json => Odd(json, dataset));
                foreach (var fault in log.Where(IsFault).Distinct().Take(2)) faults.Add($"{activity.Activity}: {fault.Split('\n')[0]}");
            }
            catch (Exception fault) { faults.Add($"{activity.Activity}: {fault.Message}"); }
        });
        Assert.True(faults.IsEmpty, string.Join('\n', faults.Order()));
    }

    /// <summary>Every question is asked, and has its steps on the bar.</summary>
    [Theory]
    [InlineData("AcentuacionPractica", 1, 10)] // its one record has five words
    [InlineData("AConjugarPractica", 1, 1)]
    [InlineData("PalabrasFrecuentesIntroG2", 1, 1)]
    [InlineData("CognadosPractica", 1, 1)]
    [InlineData("PalabrasPolisilabas", 1, 1)]
    [InlineData("VocabularioDeLecturaIntroduccionG3to5", 1, 2)]
    [InlineData("PalabrasFrecuentesIntroG2", 7, 7)]
    [InlineData("GramaticaIntroduccion", 7, 7)]
    [InlineData("TesoroDeLetrasSubmarinas", 12, 12)]
    [InlineData("SilabasSaltarinasPractica", 3, 4)] // one comes again
    [InlineData("AventurasDeVocabulario", 7, 7)]
    [InlineData("CompoundWorld", 25, 75)]
    [InlineData("LostCause", 7, 21)]
    [InlineData("AlphabetBlackout", 12, 31)] // more windows than that can't go to sleep
    [InlineData("Blaster", 7, 21)]
    [InlineData("ListeningWithaPurpose", 12, 13)] // one is also looked at word by word
    [InlineData("IntroToMainIdea", 5, 4)] // the mascot solves the last one
    [InlineData("MonsterBlend", 7, 7)]
    [InlineData("StopTheTimeBugs", 12, 12)]
    [InlineData("VocrabIsland", 3, 3)]
    [InlineData("WhatsTheProblem", 7, 14)]
    [InlineData("WordVideos", 1, 1)]
    public void A_dataset_may_have_any_number_of_questions(string activity, int questions, int steps)
    {
        var log = Play(Application, activity, 1, json => Resized(json, 1, questions));
        Assert.DoesNotContain(log, line => line.Contains("Exception", StringComparison.Ordinal) || line.Contains("has no item"));
        Assert.Equal(Enumerable.Repeat(ProgressState.Correct, steps), ProgressManager.Instance!.ProgressElements.Select(step => step.State));
    }

    /// <summary>The longest list of records that a dataset has, cut short or begun anew.</summary>
    static string Resized(string json, int dataset, int count)
    {
        var all = JsonNode.Parse(json)!;
        if (Lists(DatasetOf(all, dataset)).MaxBy(records => records.Count) is not { Count: > 0 } longest) return json;
        var known = longest.Select(record => record!.DeepClone()).ToList();
        longest.Clear();
        for (var i = 0; i < count; i++) longest.Add(known[i % known.Count].DeepClone());
        return all.ToJsonString();

        static IEnumerable<JsonArray> Lists(JsonNode? node) => node switch
        {
            JsonArray list when list.FirstOrDefault() is JsonObject => list.SelectMany(Lists).Prepend(list),
            JsonObject record => record.SelectMany(entry => Lists(entry.Value)), _ => [],
        };
    }

    /// <summary>A question that fails while it is shown is passed over; nothing else may fail.</summary>
    static bool IsFault(string line) => line.Contains("Exception", StringComparison.Ordinal)
        && !_shown.Any(state => line.Contains(state + "': ", StringComparison.Ordinal));

    /// <summary>These still get stuck on odd data, or fail in the middle of a question.</summary>
    static readonly string[] _needTheirOwn =
    [
        "SemillasCulturales", // a second record in its dataset is an error
    ];

    static readonly string[] _shown = ["Show", "Set up", "Begin"];

    /// <summary>Plays the first dataset to its end, and answers what the log says.</summary>
    List<string> Play(string activity, string changes, string parts = "") =>
        Play(Application, activity, 1, json => Changed(json, changes), parts);

    static List<string> Play(SteppedApplication application, string activity, int dataset, Func<string, string> change, string parts = "",
        AutomationManager.Mode mode = AutomationManager.Mode.CorrectOnly)
    {
        var (hub, log, isOver) = (GlobalEventManager.Instance!, new List<string>(), false);
        ChangeData(activity, change);
        Log.Written += line => log.Add(line.Message);
        hub.ActivityComplete += (_, _) => isOver = true;
        Diagnostics.Instance!.HardFailed += (_, _) => isOver = true;
        Assert.True(application.Open(activity, dataset));
        var player = AutomationManager.Instance!;
        (player.Options.InitialChoiceMode, player.IsOn) = (mode, true);
        string[] wanted = parts.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Assert.True(wanted.Length == 0 || application.Stepped.PlayUntil(() => !wanted.Except(Shown()).Any(), 600),
            "shown are " + string.Join(' ', Shown()));
        Assert.True(application.Stepped.PlayUntil(() => isOver, 200),
            "it gets stuck: " + string.Join("; ", Machines.Running.Select(machine => machine.Describe())));
        return log;

        static IEnumerable<string> Shown() => Scenes.Active.Roots.SelectMany(thing => thing.GetAllBelow<Label>())
            .Select(label => SmartText.StripTags(label.Text));
    }

    /// <summary>Whatever script a scene has: its questions are the text that it holds.</summary>
    static void ChangeData(string activity, Func<string, string> change)
    {
        var source = Scenes.Source;
        Scenes.Source = name => name == activity && source(name) is { } building ? Changed(building) : source(name);

        async Task<IReadOnlyList<SceneObject>> Changed(Task<IReadOnlyList<SceneObject>> building)
        {
            var roots = await building;
            foreach (var script in roots.SelectMany(thing => thing.GetAllBelow<Component>(withInactive: true)))
                foreach (var field in FieldsOf(script.GetType()).Where(field => field.FieldType == typeof(TextAsset)))
                    if (field.GetValue(script) is TextAsset { Text: ['{' or '[', ..] } data)
                        field.SetValue(script, new TextAsset { Name = data.Name, Text = change(data.Text) });
            return roots;
        }
    }

    static IEnumerable<FieldInfo> FieldsOf(Type? type) => type == null ? [] : type.GetFields(BindingFlags.Instance | BindingFlags.Public
        | BindingFlags.NonPublic | BindingFlags.DeclaredOnly).Concat(FieldsOf(type.BaseType));

    /// <summary>
    /// Each list of the first question is longer, every further question lacks another field, and the first two come once more.
    /// </summary>
    static string Odd(string json, int dataset)
    {
        var all = JsonNode.Parse(json)!;
        if (RecordsOf(all, dataset) is not [var first, .. var others]) return json;
        var question = first.Parent is JsonObject { Count: 1 } holder ? holder : first;
        JsonNode[] again = question.Parent is JsonArray set ? [.. set.Take(2).Select(known => known!.DeepClone())] : [];
        foreach (var (_, list) in first.ToList())
            if (list is JsonArray { Count: > 0 } texts && texts[^1] is JsonValue last)
                texts.Add(last.TryGetValue(out string? text) && text.All(char.IsLetter) ? text + "s" : last.DeepClone());
        foreach (var (i, lacking) in others.Index())
            if (lacking.Count > 0) lacking.Remove(lacking.ElementAt(lacking.Count - 1 - i % lacking.Count).Key);
        foreach (var known in again) ((JsonArray)question.Parent!).Add(known);
        return all.ToJsonString();
    }

    /// <summary>The questions of a dataset, however deep they lie in it.</summary>
    static List<JsonObject> RecordsOf(JsonNode all, int dataset)
    {
        return [.. Records(DatasetOf(all, dataset))];

        static IEnumerable<JsonObject> Records(JsonNode? node) => node switch
        {
            JsonObject record when record.All(entry => entry.Value is not JsonObject
                && (entry.Value as JsonArray)?.Any(item => item is JsonObject) != true) => [record],
            JsonObject record => record.SelectMany(entry => Records(entry.Value)),
            JsonArray array => array.SelectMany(Records),
            _ => [],
        };
    }

    static JsonNode? DatasetOf(JsonNode all, int dataset)
    {
        var sets = (all as JsonObject)?["Datasets"] ?? all;
        return sets is not JsonArray list ? (sets as JsonObject)?[$"{dataset}"]
            : list.FirstOrDefault(set => $"{(set as JsonObject)?["Dataset"]}" == $"{dataset}") ?? list.ElementAtOrDefault(dataset - 1);
    }

    static string Changed(string json, string changes)
    {
        var all = JsonNode.Parse(json)!;
        if (DatasetOf(all, 1) is not { } first) return json;
        foreach (var change in changes.Split(';', StringSplitOptions.TrimEntries))
        {
            var (place, value) = (change.Split('=')[0].Split(':'), change.Split('=')[1]);
            var record = Holding(first, place[^1]).ElementAt(place.Length > 1 ? int.Parse(place[0]) : 0);
            record[place[^1]] = record[place[^1]] switch
            {
                JsonArray => new JsonArray([.. value.Split('|').Select(part => (JsonNode)part)]),
                JsonValue old when old.GetValueKind() == System.Text.Json.JsonValueKind.Number => int.Parse(value),
                _ => value,
            };
        }
        return all.ToJsonString();
    }

    static IEnumerable<JsonObject> Holding(JsonNode? node, string name) => node switch
    {
        JsonObject record when record.ContainsKey(name) => [record],
        JsonObject record => record.SelectMany(entry => Holding(entry.Value, name)),
        JsonArray list => list.SelectMany(entry => Holding(entry, name)),
        _ => [],
    };
}
