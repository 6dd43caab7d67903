namespace NV.Cloud.DTO;

/// <summary>The products that a student may open.</summary>
public class ProductsResponse
{
    /// <summary>An assessment that the student should take first.</summary>
    public AssessmentStatusResponse? assessmentRecommended;
    public ProductResponse[] products = [];
}

public class ProductResponse
{
    public string product = "", description = "", status = "", disabledReason = "";

    /// <summary>The assessment that locks the product.</summary>
    public AssessmentStatusResponse? assessmentLockout;
}

public class AssessmentStatusResponse
{
    public string provider = "", status = "", url = "";
}
