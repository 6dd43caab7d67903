using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>What the lists say of an activity.</summary>
/// <param name="Details">For clients.</param>
/// <param name="Dealt">For the sequencer; one for each product that has it.</param>
sealed record ActivityEntry(JsonNode Details, JsonArray Dealt);
