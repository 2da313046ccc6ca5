using System.Xml.Linq;

namespace Vantorix.Tests;

public class PulsingTests
{
    /// <summary>
    /// A pulse overwrites the scale of its object, so a scale that is set there in a template is lost. Set it on a
    /// parent object instead.
    /// </summary>
    [Fact]
    public void Objects_with_a_Pulse_component_set_no_scale_of_their_own()
    {
        IEnumerable<string> lost = Directory
            .EnumerateFiles(Assets.DataFolder, "*.xml", SearchOption.AllDirectories)
            .Where(static file =>
                XDocument
                    .Load(file)
                    .Descendants(nameof(Pulsing))
                    .Any(static pulse => pulse.Parent!.Attribute("scale") != null)
            );
        Assert.Empty(lost);
    }
}
