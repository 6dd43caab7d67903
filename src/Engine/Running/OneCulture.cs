using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>
/// Numbers and dates are written and read alike on every machine, whatever its user has set: in pictures, records and texts, also where
/// nobody names a culture. What people see goes by the language of the activity instead.
/// </summary>
static class OneCulture
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "It holds for all programs and tests, from their first use of the engine.")]
    internal static void Use() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
