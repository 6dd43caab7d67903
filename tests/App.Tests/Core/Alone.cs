using Xunit;

namespace NV.App.Tests;

/// <summary>For tests that count on answers within real time: they run after all others, one by one.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public class Alone;
