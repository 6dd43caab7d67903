using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class PassageTests
{
    /// <summary>A text and its phrases, then what each link of it says, by the number of its phrase.</summary>
    public static readonly TheoryData<string, string[], string> Nasty = new()
    {
        { "The link is link 1 of 1.", ["link", "1"], "0:link 0:link 1:1 1:1" },
        { "Go! Stop. Go!", ["Go!", "Stop."], "0:Go! 1:Stop. 0:Go!" },
        { "The red fox saw a fox.", ["fox", "red fox"], "1:red fox 0:fox" },
        { "A cat in a catalogue, a cat.", ["cat"], "0:cat 0:cat" },
        { "He walked so.", ["walk", "so"], "0:walk 1:so" },
        { "If 3 < 5, it costs $0.50 (or $1).", ["3 < 5", "$0.50", "(or $1)"], "0:3 < 5 1:$0.50 2:(or $1)" },
        { "La niña ve una piñata.", ["niña", "una", "piña"], "0:niña 1:una 2:piña" },
        { "Papá come papa.", ["papa", "Pap"], "1:Pap 0:papa" },
        { "Papa\u0301 come papa.", ["papa", "Papa"], "0:papa" },
        { "The <b>red</b> hen and the red <i>ant</i>.", ["red", "the red ant"], "0:red 1:the red ant" },
        { "Nothing of it.", ["something", ""], "" },
        { "Because he slept, the fox ran because of it.", ["because", "He slept."], "0:Because 1:he slept 0:because" },
        { "The dog saw the cat.", ["The", "the"], "0:The 1:the" },
    };

    [Theory, MemberData(nameof(Nasty))]
    public void Phrases_are_found_in_the_text_and_never_in_its_markup(string text, string[] phrases, string links)
    {
        var linked = text.LinkPhrases(phrases, phrase => $"<link=\"{phrase}\">");
        using var test = new SmartTextFixture(linked);
        Assert.Equal(new TaggedText(text).Text, test.Smart.Text);
        Assert.Equal(links, string.Join(' ', test.Label.Layout.Links.Select(link => $"{link.Id}:{link.Text}")));
    }

    [Fact]
    public void Sentences_end_neither_after_titles_nor_within_what_somebody_says()
    {
        const string text = "“Look, a stork!” she called. Mr. Ito and J. Cruz ran…\nThump! ¿Qué? ¡Sí! It cost 1.5 dollars.";
        Assert.Equal(["“Look, a stork!” she called.", "Mr. Ito and J. Cruz ran…", "Thump!", "¿Qué?", "¡Sí!", "It cost 1.5 dollars."],
            text.Sentences().Select(sentence => text[sentence]));
        const string spanish = "Sale un pato. —¿Y ese pato? —pregunta Tina—. ¡Qué raro! —Es mío —dice Nino.";
        Assert.Equal(["Sale un pato.", "—¿Y ese pato? —pregunta Tina—.", "¡Qué raro!", "—Es mío —dice Nino."],
            spanish.Sentences().Select(sentence => spanish[sentence]));
    }

    [Fact]
    public void All_right_phrases_are_to_be_found_and_each_counts_wherever_it_stands()
    {
        using var run = new SteppedRun();
        var passage = Show(new SmartText());
        passage.OfferAll("He ran. It rained all day, and he slept. The wind blew hard that night.", ["he slept", "The wind blew hard"]);
        SceneObject[] things = [.. passage.Phrases.Select(phrase => phrase.Object)];
        Assert.Equal(["He ran", "It rained all day, and", "he slept", "The wind blew hard", "that night"],
            things.Select(thing => thing.Name));
        Assert.Equal([1, 2, 0, 0, 3], things.Select(passage.NumberOf));

        passage.ShowWrong(things[0]);
        Assert.False(things[0].Get<Clickable>()!.Enabled);
        Assert.False(passage.CompletedBy(things[2]));
        passage.ShowRight(things[2]);
        Assert.True(passage.CompletedBy(things[3]));
        passage.Start(passage.ShowMissing());
        Assert.Equal([PhraseState.Wrong, PhraseState.Plain, PhraseState.Right, PhraseState.Right, PhraseState.Plain],
            passage.Phrases.Select(phrase => phrase.State));

        passage.OfferClues("He ran. It rained. He got wet.", ["It rained"], ["He ran"]); // whether he got wet helps is anybody's guess
        Assert.Equal(["He ran", "It rained"], passage.Phrases.Select(phrase => phrase.Object.Name));

        passage.Offer("Go! Stop. Go!", ["Go!"], ["Stop."]);
        things = [.. passage.Phrases.Select(phrase => phrase.Object)];
        passage.ShowRight(things[2]);
        Assert.Equal([PhraseState.Right, PhraseState.Plain, PhraseState.Right], passage.Phrases.Select(phrase => phrase.State));

        const string story = "It rained. He ran. He got wet.";
        passage.OfferSentences(story, ["It rained."]);
        passage.ShowRight(passage.Phrases[0].Object);
        passage.OfferOtherSentences(story, ["He ran."]); // what was found before stays so
        Assert.Equal([PhraseState.Right, PhraseState.Plain, PhraseState.Plain], passage.Phrases.Select(phrase => phrase.State));
        Assert.True(passage.CompletedBy(passage.Phrases[1].Object));
    }

    [Theory, InlineData(130), InlineData(700)]
    public void A_phrase_lies_behind_its_words_on_each_line(float width)
    {
        using var run = new SteppedRun();
        var passage = Show(new SmartText(), width);
        passage.Show("A <link=a>very long walk</link> home");
        passage.Object.Rectangle!.Size = new(130, 300); // a page may well make its text narrower
        run.Frame();
        var label = passage.Get<Label>()!;
        var grounds = passage.Phrases[0]._grounds;
        Assert.Equal(label.Layout.Links[0] is var link ? label.Layout.Characters[link.First..(link.First + link.Count)]
            .Select(character => character.Line).Distinct().Count() : 0, grounds.Length);
        Assert.True(grounds.Length > 1);
        foreach (var ground in grounds) Assert.Equal("a", passage.IdOf(ground.Object.Parent));
        var first = label.Object.ToWorld(new(label.Layout.BoxOf(link.First).Center, 0));
        Assert.True(grounds[0].Object.Rectangle!.Rect.Contains(Flat(grounds[0].Object.ToLocal(first))));
    }

    static LinkedPassage Show(SmartText text, float width = 700)
    {
        var passage = new LinkedPassage { _looks = [new(), new(), new(), new()] };
        var label = new Label { Size = 24, Alignment = TextAlignment.TopLeft };
        Scenes.Create("page").Add(new SceneObject("Page") { new Rectangle(width, 300) { Pivot = new(0.5f, 1) }, label, text, passage });
        return passage;
    }

    static System.Numerics.Vector2 Flat(System.Numerics.Vector3 point) => new(point.X, point.Y);
}
