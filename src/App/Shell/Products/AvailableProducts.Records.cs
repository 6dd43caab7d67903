using NV.Cloud.DTO;

namespace NV.Managers;

public enum ProductStatus { Enabled, Disabled }

public enum ProductDisabledReason { UnsupportedReason, NotRosteredWithNORVA, PendingAssessmentLockout }

/// <summary>Whether a student has to be tested before some of the products open.</summary>
public enum PlacementMethod { Unknown, TestScoreRequired, TestScoreNotRequired }

public partial class AvailableProducts
{
    /// <summary>What the permissions service says of a product that is assigned.</summary>
    public abstract class ProductInfo
    {
        public string Description = "", ProductDisabledReasonString = "";
        public ProductStatus Status;
        public ProductDisabledReason ProductDisabledReason;

        /// <summary>The assessment that the product waits for.</summary>
        public AssessmentStatus? AssessmentInfo;
    }

    public class InternalProductInfo : ProductInfo
    {
        public Product InternalProduct;
    }

    public class ExternalProductInfo : ProductInfo
    {
        public ExternalProduct ExternalProduct;
    }

    /// <summary>How far a student is with an assessment.</summary>
    public class AssessmentStatus(AssessmentStatusResponse response)
    {
        public Status CurrentStatus = response.status switch { "Complete" => Status.Complete, "InProgress" => Status.InProgress,
            "None" => Status.None, _ => Status.Exempt };
        public ExternalProduct Provider = response.provider switch
        {
            "STX" => ExternalProduct.STX,
            "NORVA" => ExternalProduct.Norva,
            "Spanish" => ExternalProduct.QuilletBenchmark,
            _ => ExternalProduct.Unknown,
        };
        public string Url = response.url;

        public enum Status { None, InProgress, Complete, Exempt }
    }
}
