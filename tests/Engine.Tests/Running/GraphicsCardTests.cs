using Xunit;

namespace NV.Engine.Tests;

public class GraphicsCardTests
{
    [Fact]
    public void It_is_what_the_system_tells_of_it()
    {
        var system = Directory.CreateTempSubdirectory("nv-system");
        try
        {
            Assert.Equal(new("", 0, ""), GraphicsCard.Find(system.FullName));
            Write("class/drm/card0/device/uevent", "DRIVER=amdgpu\nPCI_CLASS=30000\nPCI_ID=1002:15DD\n");
            Assert.Equal(new("amdgpu 1002:15DD", 0, ""), GraphicsCard.Find(system.FullName));
            Write("class/drm/card0/device/mem_info_vram_total", "8573157376\n");
            Write("module/amdgpu/version", "6.8.5\n");
            Assert.Equal(new("amdgpu 1002:15DD", 8176, "6.8.5"), GraphicsCard.Find(system.FullName));
        }
        finally { system.Delete(true); }

        void Write(string file, string text)
        {
            file = Path.Combine(system.FullName, file);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
    }
}
