using System.Text.Json.Nodes;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public class QuestionsCommandTests
{
    [Theory]
    [InlineData("""{"Datasets":{"32":[],"34":[]}}""", 32, 34)]
    [InlineData("""{"7":{"Questions":[{},{}]}}""", 7)]
    [InlineData("""{"Datasets":[{"Dataset":5},{"Dataset":"6"}]}""", 5, 6)]
    [InlineData("""{"Sets":[{"DatasetNum":2.0},{"DatasetNum":2}]}""", 2)]
    [InlineData("""{"Datasets":[{"Text":"a"},{}]}""", 1, 2)]
    [InlineData("""[{},{},{}]""", 1, 2, 3)]
    [InlineData("""{"Title":"a","Pages":[{},{}]}""")] // is one itself
    public void The_datasets_of_any_file_are_found(string json, params int[] numbers) =>
        Assert.Equal(numbers, QuestionsCommand.DatasetsIn(JsonNode.Parse(json)));
}
