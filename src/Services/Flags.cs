using System.Text.Json.Nodes;

namespace NV.Services;

sealed record FlagQuestion(FlagEntity[] Entities, string[] FlagKeys);

sealed record FlagEntity(string EntityID, string EntityType);

/// <summary>Answers which feature flags are on, as the school's data has them.</summary>
sealed class Flags(School school, TimeProvider time)
{
    public IResult Evaluate(Call call)
    {
        var question = call.Read(Json.Default.FlagQuestion);
        return Answer.Json(new()
        {
            ["evaluationResults"] = Json.Array(
                from entity in question.Entities
                from flag in school.Flags.Index()
                where question.FlagKeys.Contains(flag.Item.Key)
                select new JsonObject
                {
                    ["flagID"] = flag.Index + 1,
                    ["flagKey"] = flag.Item.Key,
                    ["flagSnapshotID"] = 1,
                    ["segmentID"] = 1,
                    ["variantID"] = 1,
                    ["variantKey"] = flag.Item.Variant,
                    ["variantAttachment"] = flag.Item.Attachment is { } attachment ? JsonObject.Create(attachment) : null,
                    ["evalContext"] = new JsonObject { ["entityID"] = entity.EntityID, ["entityType"] = entity.EntityType },
                    ["timestamp"] = time.GetUtcNow().ToString("o"),
                }),
        });
    }
}
