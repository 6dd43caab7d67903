using NV.Cloud.DTO;

namespace NV.Managers;

/// <summary>The products assigned to the student.</summary>
public class AvailableProducts
{
    public static AvailableProducts Instance => Singleton<AvailableProducts>.Instance;

    /// <param name="response">None when the list could not be had: no product is assigned then.</param>
    public void Initialize(ProductsResponse? response) { }
}
