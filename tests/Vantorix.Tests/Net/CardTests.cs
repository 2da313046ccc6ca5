/*
 * Checks how news cards from the server's settings reach the game: which are listed, how often one
 * is handed out and when its picture arrives. Each test writes the Cards setting before it
 * connects, preloads the NewsCardManager and runs the game until the list is filled. Only then
 * does it load pictures, show a card below a result or call Next, which uses up the showings that
 * inAll allows.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What the owner of a server has to show to his players.</summary>
public sealed class CardTests : IDisposable
{
    readonly TestServer server = new();

    public CardTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
    }

    public void Dispose() => server.Dispose();

    /// <summary>A picture of one point, as far as anybody looks before it is drawn.</summary>
    static byte[] Png(byte side) => [0x89, .. "PNG\r\n\u001a\n"u8, 0, 0, 0, 13, .. "IHDR"u8, 0, 0, side, 1, 0, 0, 0, 1, 8, 6, 0, 0, 0];

    [Fact]
    public void Cards_come_with_their_pictures_on_their_days_and_as_often_as_they_may()
    {
        string pictures = Directory.CreateDirectory(Path.Combine(server.Folder, "Settings", "Pictures")).FullName;
        File.WriteAllBytes(Path.Combine(pictures, "small.png"), Png(0));
        // Only the width in the header differs. Its four bytes are 0, 0, side, 1, so 200 gives 200
        // * 256 + 1 = 51201 points and 0 gives 1.
        File.WriteAllBytes(Path.Combine(pictures, "huge.png"), Png(200));
        File.WriteAllText(Path.Combine(server.Folder, "Settings", "secret.png"), "no picture");
        server.WriteSetting("Cards", $$"""
            [
              { "id": "twice", "title": "Twice", "picture": "small.png", "inAll": 2 },
              { "id": "huge", "title": "Huge", "picture": "huge.png", "chance": 0 },
              { "id": "beside", "title": "Beside", "picture": "../secret.png", "chance": 0, "inList": false },
              { "id": "past", "title": "Past", "until": "{{server.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}}" },
              { "id": "slip", "title": "Slip", "page": "javascript:alert(1)" }
            ]
            """);
        server.Connect();
        NewsCardManager cards = NewsCardManager.Instance;
        cards.Preload();
        TestServer.RunUntil(() => cards.Listed.Any());
        // "beside" asks not to be listed, "past" ended yesterday and the page of "slip" is a
        // script. "huge" stays in the list, but without its picture.
        Assert.Equal(["twice", "huge"], cards.Listed.Select(static card => card.Id));
        Assert.Equal("", cards.Listed.Last().Picture);
        TestServer.RunUntil(() => TextureDownloader.Find(cards.Listed.First().Picture) != null);
        // Two showings are allowed, so the third call returns null, which Join turns into nothing
        // after the last space. "huge" has chance 0 and does not step in.
        Assert.Equal("twice twice ", string.Join(' ', cards.Next()?.Id, cards.Next()?.Id, cards.Next()?.Id));
    }

    /// <summary>A list can open while they are on their way, and several cards can share one.</summary>
    [Fact]
    public void Whoever_asks_for_a_picture_hears_when_it_is_here()
    {
        string pictures = Directory.CreateDirectory(Path.Combine(server.Folder, "Settings", "Pictures")).FullName;
        // The extra 900,000 bytes lengthen the transfer, so that the askers below can come while
        // it is still running.
        File.WriteAllBytes(Path.Combine(pictures, "shared.png"), [.. Png(0), .. new byte[900_000]]);
        server.WriteSetting("Cards", """[{ "id": "one", "title": "One", "picture": "shared.png" }]""");
        server.Connect();
        NewsCardManager cards = NewsCardManager.Instance;
        cards.Preload();
        TestServer.RunUntil(() => cards.Listed.Any());
        string picture = cards.Listed.First().Picture;
        int heard = 0;
        for (int asker = 0; asker < 12; asker++)
            TextureDownloader.Load(picture, cards, () => heard++);
        TestServer.RunUntil(() => heard == 12);
        // This asker comes after the picture has arrived and must be told as well.
        TextureDownloader.Load(picture, cards, () => heard++);
        TestServer.RunUntil(() => heard == 13);
    }

    [Fact]
    public void A_card_counts_once_however_long_the_result_above_it_is_read()
    {
        server.WriteSetting("Cards", """[{ "id": "twice", "title": "Twice", "inAll": 2 }]""");
        server.Connect();
        NewsCardManager cards = NewsCardManager.Instance;
        cards.Preload();
        TestServer.RunUntil(() => cards.Listed.Any());
        DecodeData.Set(GAMESTATE.LEVEL, 20);
        NewsCardSmall.ShowBelow(new GameObject("Result").Transform);
        for (int i = 0; i < 30 * 60; i++)
            World.Tick();
        // The card below the result used one of its two showings during 1800 ticks. One is
        // therefore left for this call and none for the next.
        Assert.NotNull(cards.Next());
        Assert.Null(cards.Next());
    }

    [Fact]
    public void No_card_comes_below_a_result_while_the_player_is_at_another_window()
    {
        server.WriteSetting("Cards", """[{ "id": "one", "title": "One", "inAll": 1 }, { "id": "other", "title": "Other", "inAll": 1 }]""");
        server.Connect();
        NewsCardManager cards = NewsCardManager.Instance;
        cards.Preload();
        TestServer.RunUntil(() => cards.Listed.Any());
        DecodeData.Set(GAMESTATE.LEVEL, 20);
        NewsCardSmall.ShowBelow(new GameObject("Result").Transform);
        World.SetPaused(true);
        TestShip.Run(30);
        World.SetPaused(false);
        // Each card may be shown once, so Next finds one only if the time in the other window has
        // not used up both.
        Assert.NotNull(cards.Next());
    }
}
