/*
 * Checks how the palettes in a server's SkinSets setting reach the sprites of a ship. Each test
 * writes that setting to a TestServer, Load fetches the sets for one ship through
 * SkinVariantDownloader, and SpritesOf reads what the sprites then show. The downloader is a
 * shared instance with a memory and a cache, so its answer depends on the earlier calls in a test.
 */
using System.Text.Json;

namespace Vantorix.Tests;

public sealed class SkinVariantTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Null is a valid answer, so a separate flag tells when the callback has run.
    /// </summary>
    static SkinVariantSet[]? Load()
    {
        SkinVariantSet[]? sets = null;
        bool isAnswered = false;
        SkinVariantDownloader.Instance.LoadVariants(1, 0, found => (sets, isAnswered) = (found, true));
        TestServer.RunUntil(() => isAnswered);
        return sets;
    }

    [Fact]
    public void Palette_that_is_no_list_of_colours_is_ignored()
    {
        server.Connect();
        server.WriteSetting("SkinSets", """{"1": {"*": "main=url(http://x)"}}""");
        Assert.Null(Load());
        Assert.Null(SkinVariantSet.Parse("""{"*": null}"""));
    }

    /// <summary>In variant 305, the last digit belongs to the first part of the ship.</summary>
    [Fact]
    public void Digits_of_a_variant_select_the_palette_of_each_part()
    {
        Dictionary<string, Dictionary<string, string>> palettes = Enumerable
            .Range(1, 10)
            .ToDictionary(
                static number => $"{number}",
                static number => new Dictionary<string, string> { ["*"] = $"main=#{number:000000}" }
            );
        palettes["1/0/6"] = new() { ["*"] = "ships/ship-02 main=#abcdef" };
        server.WriteSetting("SkinSets", JsonSerializer.Serialize(palettes));
        server.Connect();
        ShipSkin skin = ShipSkin.CreateForMenu(1, 0, new GameObject("Home").Transform);
        string[] parts = skin.VariantSprites.Parts;
        // Counted from the last digit, digit d selects palette d + 1: 5 gives the first part
        // palette 6, where the entry 1/0/6 wins over the common one, 0 gives the second part
        // palette 1, and 3 gives the third part palette 4.
        skin.VariantSprites.Apply(305, Load()!);
        Assert.Equal(
            ["ships/ship-02 main=#abcdef", parts[1] + " main=#000001", parts[2] + " main=#000004"],
            SpritesOf(skin)
        );
        skin.VariantSprites.Remove();
        Assert.Equal(parts.Select(static part => part + " "), SpritesOf(skin));
    }

    [Fact]
    public void Downloaded_palettes_are_still_there_without_a_server()
    {
        Assert.Null(Load());
        server.WriteSetting("SkinSets", """{"1": {"*": "main=#ffffff"}}""");
        server.Connect();
        Assert.NotNull(Load());
        server.Stop();
        // With the server down and the memory empty, only the cache can supply the next answer.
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
