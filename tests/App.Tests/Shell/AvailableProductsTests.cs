using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class AvailableProductsTests : IDisposable
{
    readonly SteppedRun _run = new();

    static AvailableProducts Products => AvailableProducts.Instance;

    [Theory]
    // What the service says of the product, and whether the student may open it, has to be tested first, and whether it counts as one of
    // those that can be launched
    [InlineData("NVE", "Enabled", "", "", true, false, true)]
    [InlineData("NVW", "Disabled", "PendingAssessmentLockout", "STX None", false, true, true)]
    [InlineData("NVW", "Disabled", "PendingAssessmentLockout", "STX InProgress", false, true, true)]
    [InlineData("NVW", "Disabled", "PendingAssessmentLockout", "STX Complete", false, false, true)]
    [InlineData("NVW", "Disabled", "PendingAssessmentLockout", "STX Whatever", false, false, true)]
    [InlineData("NVW", "Disabled", "PendingAssessmentLockout", "", false, false, true)]
    [InlineData("NVW", "Disabled", "No seats left", "", false, false, true)]
    [InlineData("NVW", "Paused", "", "", false, false, true)] // nobody knows what that means
    [InlineData("Spanish", "Disabled", "PendingAssessmentLockout", "Spanish None", false, false, true)]
    [InlineData("Folio", "Disabled", "PendingAssessmentLockout", "NORVA None", false, true, true)]
    [InlineData("Tildeo", "Enabled", "", "", true, false, true)]
    [InlineData("NU", "Enabled", "", "", true, false, false)]
    [InlineData("Somewhat new", "Enabled", "", "", true, false, false)]
    public void What_the_service_says_decides_what_opens(string key, string status, string reason, string assessment, bool isOpen,
        bool needsTest, bool isSupported)
    {
        Products.Initialize(new() { products = [Entry(key, status, reason, assessment)] });
        var info = Products.GetProductInfoByProductString(key)!;
        Assert.Equal((isOpen, needsTest), (Products.HasProductAccess(key), Products.IsTestingRequired(info)));
        Assert.Equal((1, isSupported ? 1 : 0, isSupported && !isOpen ? 1 : 0, isOpen ? 1 : 0),
            (Products.TotalNumberOfProducts, Products.TotalNumberOfSupportedProducts, Products.GetNumberOfDisabledSupportedProducts,
                Products.TotalNumberOfEnabledProducts));

        Products.Initialize(new() { assessmentRecommended = new() { status = "Later", provider = "STX" },
            products = [Entry(key, status, reason, assessment)] });
        Assert.False(Products.IsTestingRequired(Products.GetProductInfoByProductString(key)!));
        Assert.True(Products.IsTestingRecommended);
    }

    [Fact]
    public void The_first_entry_of_a_product_decides_and_a_new_list_replaces_the_old_one()
    {
        Products.Initialize(new() { products = [Entry("NVE", "Disabled", "Because", ""), Entry("NVW", "Enabled", "", ""),
            Entry("Folio", "Enabled", "", "")] });
        Assert.Equal((3, 1, false, 2), (Products.TotalNumberOfProducts, Products.TotalNumberOfEnabledInternalProducts,
            Products.HasInternalProductAccess(Product.NVW), Products.GetNumberOfDisabledSupportedProducts));
        Assert.Equal(["Nuvela Wordcraft", "Nuvela Wordcraft", "Nuvela Folio"], Products.ProductsOwnedThatTestingIsRecommendedFor);
        Products.Initialize(null);
        Assert.Equal((0, PlacementMethod.TestScoreRequired), (Products.TotalNumberOfProducts, Products.PlacementMethod));
    }

    [Fact]
    public void A_flag_opens_Spanish_in_spite_of_its_benchmark()
    {
        var flags = new FlagManager();
        Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), flags });
        Products.Initialize(new() { products = [Entry("NT", "Disabled", "PendingAssessmentLockout", "Spanish None")] });
        Assert.False(Products.HasInternalProductAccess(Product.NT));
        flags.HandleEvaluationResponse($$"""{"evaluationResults":[{"flagID":1,"flagKey":"{{FlagManager.FLAG_KEY_BYPASS_NT_LOCKOUT_DUE_TO_QUILLETBENCHMARK}}","variantKey":"Enabled"}]}""");
        Assert.Equal((true, 0), (Products.HasInternalProductAccess(Product.NT), Products.GetNumberOfDisabledSupportedProducts));
    }

    public void Dispose() => _run.Dispose();

    /// <param name="assessment">Provider and status, or empty.</param>
    static ProductResponse Entry(string key, string status, string reason, string assessment) => new()
    {
        product = key, status = status, disabledReason = reason,
        assessmentLockout = assessment.Split(' ') is [var provider, var state] ? new() { provider = provider, status = state } : null,
    };
}
