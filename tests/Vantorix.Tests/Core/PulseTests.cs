using System.Xml.Linq;

namespace Vantorix.Tests;

public class PulseTests
{
    /// <summary>A pulse sets the size of its object, so one that is written there is lost: the ring around a mine told twice its reach. It belongs to an object above.</summary>
    [Fact]
    public void What_pulses_has_no_size_of_its_own()
    {
        IEnumerable<string> lost = Directory.EnumerateFiles(Assets.Root, "*.xml", SearchOption.AllDirectories)
            .Where(static file => XDocument.Load(file).Descendants(nameof(Pulse)).Any(static pulse => pulse.Parent!.Attribute("scale") != null));
        Assert.Empty(lost);
    }
}
