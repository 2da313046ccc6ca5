using System.Text.Json;

namespace Vantorix.Tests;

public class SkinVariantTests : GameTest
{
    static SkinVariantSet[]? Load()
    {
        SkinVariantSet[]? sets = null;
        bool isAnswered = false;
        SkinVariantDownloader.Instance.LoadVariants(1, 0, found => (sets, isAnswered) = (found, true));
        TestServer.RunUntil(() => isAnswered);
        return sets;
    }

    [Fact]
    public void Digits_of_a_variant_select_the_palette_of_each_part_and_downloaded_sets_work_offline()
    {
        using TestServer server = new();
        Assert.Null(Load());
        server.Connect();
        server.WriteSetting("SkinSets", """{"1": {"*": "main=url(http://x)"}}""");
        Assert.Null(Load());
        Assert.Null(SkinVariantSet.Parse("""{"*": null}"""));
        Dictionary<string, Dictionary<string, string>> told = Enumerable
            .Range(1, 10)
            .ToDictionary(
                static n => $"{n}",
                static n => new Dictionary<string, string> { ["*"] = $"main=#{n:000000}" }
            );
        told["1/0/6"] = new() { ["*"] = "ships/ship-02 main=#abcdef" };
        server.WriteSetting("SkinSets", JsonSerializer.Serialize(told));
        SkinVariantSet[] sets = Load()!;
        ShipSkin skin = ShipSkin.CreateForMenu(1, 0, new GameObject("Home").Transform);
        string[] parts = skin.VariantSprites.Parts;
        skin.VariantSprites.Apply(305, sets);
        Assert.Equal(3, parts.Length);
        Assert.Equal(
            ["ships/ship-02 main=#abcdef", parts[1] + " main=#000001", parts[2] + " main=#000004"],
            SpritesOf(skin)
        );
        skin.VariantSprites.Remove();
        Assert.Equal(parts.Select(static part => part + " "), SpritesOf(skin));

        server.Stop();
        SkinVariantDownloader.ClearMemory();
        Assert.NotNull(Load());
        SkinVariantDownloader.ClearCache();
        Assert.Null(Load());
        server.Resume();
    }

    static IEnumerable<string> SpritesOf(ShipSkin skin) =>
        skin
            .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
            .Where(static picture => picture.Sprite!.Name.StartsWith("ships/", StringComparison.Ordinal))
            .Select(static picture => $"{picture.Sprite!.Name} {picture.Sprite.Palette}")
            .Distinct();
}
