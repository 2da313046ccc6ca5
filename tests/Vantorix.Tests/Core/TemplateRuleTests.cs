using System.Xml.Linq;

namespace Vantorix.Tests;

public class TemplateRuleTests : GameTest
{
    static readonly Dictionary<string, Func<XElement, bool>> Mistakes = new()
    {
        // The pointer is often between two rows, and only an image receives input.
        ["list without a background"] = static part => HasPart<ScrollRect>(part) && !HasPart<Image>(part),
        // A pulse overwrites the scale of its object. Set it on a parent object instead.
        ["scale of an object that pulses"] = static part => HasPart<Pulsing>(part) && part.Attribute("scale") != null,
    };

    public static TheoryData<string> Names => [.. Mistakes.Keys];

    static bool HasPart<T>(XElement template) => template.Element(typeof(T).Name) != null;

    [Theory]
    [MemberData(nameof(Names))]
    public void No_template_contains_the_mistake(string name) =>
        Assert.DoesNotContain(
            Directory.EnumerateFiles(Assets.DataFolder, "*.xml", SearchOption.AllDirectories),
            file => XDocument.Load(file).Descendants().Any(Mistakes[name])
        );

    /// <summary>Text shrinks to fit its box, so it cannot overlap in any language if the boxes do not.</summary>
    [Theory]
    [InlineData("Scenes/Hangar", "Options/Costume/Text", "Options/Merge/Text")]
    [InlineData("Popups/LanguagePopup", "Panel/Grid/Language (0)/Name", "Panel/Grid/Language (0)/Mark/Check")]
    [InlineData("Popups/CampaignPassPopup", "Panel/Description", "Panel/Close")]
    [InlineData("Battle/MatchResultScreen", "Panel/Title", "Panel/Share")]
    public void Text_boxes_do_not_overlap_the_elements_next_to_them(string template, string words, string neighbour)
    {
        Transform root = Templates.Create(template).Transform;
        World.RunFrame();
        Assert.False(BoxOf(root, words).Overlaps(BoxOf(root, neighbour).Expand(-0.001f)));
    }

    static Bounds BoxOf(Transform root, string path) => root.Find(path)!.GameObject.Get<UIRect>()!.WorldBounds;
}
