namespace NV.Engine;

/// <summary>What the system tells of a graphics card; what it doesn't is empty or 0.</summary>
/// <param name="Name">Its driver and the number by which everybody knows its model.</param>
/// <param name="Memory">MB of its own.</param>
public sealed record GraphicsCard(string Name, int Memory, string DriverVersion)
{
    /// <summary>The first card of the machine.</summary>
    public static GraphicsCard Find(string system = "/sys")
    {
        var device = Path.Combine(system, "class/drm/card0/device");
        var facts = Device.ReadLines(Path.Combine(device, "uevent"));
        string driver = Fact("DRIVER="), memory = FirstLine(Path.Combine(device, "mem_info_vram_total"));
        return new($"{driver} {Fact("PCI_ID=")}".Trim(), long.TryParse(memory, out var bytes) ? (int)(bytes >> 20) : 0,
            driver == "" ? "" : FirstLine(Path.Combine(system, "module", driver, "version")));

        string Fact(string key) => Array.Find(facts, line => line.StartsWith(key, StringComparison.Ordinal))?[key.Length..] ?? "";
        static string FirstLine(string file) => Device.ReadLines(file).FirstOrDefault("");
    }
}
