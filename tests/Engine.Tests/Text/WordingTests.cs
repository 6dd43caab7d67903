/*
 * Checks two things: comparing texts while ignoring capitals, an end mark and the kind of
 * apostrophe, and finding a phrase in a longer text with the spelling it has there.
 */
using Xunit;

namespace NV.Engine.Tests;

public class WordingTests
{
    [Theory]
    [InlineData("Because", "because", true)]
    [InlineData("ÁRBOL", "árbol", true)]
    [InlineData("It’s late.", "it's late", true)]
    [InlineData("Stop!", "stop", true)]
    [InlineData("papá", "papa", false)]
    [InlineData("?", "!", false)]
    [InlineData(".", "", false)]
    public void Words_are_the_same_whatever_their_capitals_and_their_end(string text, string other, bool areSame)
    {
        Assert.Equal(areSame, text.Says(other));
        // Distinct asks the comparer for hashes too, so texts that count as the same must also
        // share a hash.
        Assert.Equal(areSame ? 1 : 2, new[] { text, other }.Distinct(Wording.Comparer).Count());
    }

    /// <summary>
    /// A match with the same capitals wins over an earlier one, and a phrase that is absent comes
    /// back unchanged.
    /// </summary>
    [Theory]
    [InlineData("Because it rained, he stayed because he could.", "because", "because")]
    [InlineData("Because it rained, he stayed.", "because", "Because")]
    [InlineData("A cat and a catalogue.", "Cat.", "cat")]
    [InlineData("The gray blanket, and more.", "gray blanket.", "gray blanket")]
    [InlineData("It rained. It rained a lot.", "It rained.", "It rained.")]
    [InlineData("A piñata.", "piña", "piña")]
    [InlineData("Nothing of it.", "something", "something")]
    [InlineData("Nothing of it.", "", "")]
    public void A_phrase_is_found_as_the_text_has_it(string text, string phrase, string found) => Assert.Equal(found, phrase.AsIn(text));
}
