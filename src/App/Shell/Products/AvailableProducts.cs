using NV.Cloud.DTO;

namespace NV.Managers;

/// <summary>The products assigned to the student.</summary>
public class AvailableProducts
{
    public static AvailableProducts Instance => Singleton<AvailableProducts>.Instance;

    /// <summary>Of our own products, those that the student can open.</summary>
    public int TotalNumberOfEnabledInternalProducts => 0;

    /// <param name="response">None when the list could not be had: no product is assigned then.</param>
    public void Initialize(ProductsResponse? response) { }
}
