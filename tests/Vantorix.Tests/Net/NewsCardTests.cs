/*
 * Checks news cards from the server's settings to their display in the game. Each test writes its
 * settings, and pictures if it needs them, before LoadCards connects and fetches the list.
 * ChooseNextCard counts against a card's limit, so the tests call it to find out how many showings
 * are left.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>News cards that the server's operator shows to the players.</summary>
public sealed class NewsCardTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Returns the header of a PNG, of which nothing else is checked before drawing. It is 256 × side + 1 pixels wide.
    /// </summary>
    static byte[] Png(byte side) =>
        [0x89, .. "PNG\r\n\u001a\n"u8, 0, 0, 0, 13, .. "IHDR"u8, 0, 0, side, 1, 0, 0, 0, 1, 8, 6, 0, 0, 0];

    /// <summary>
    /// Runs the game until some card is listed, so the settings must already be written and contain
    /// at least one card that may appear in the list.
    /// </summary>
    NewsCardManager LoadCards()
    {
        server.Connect();
        NewsCardManager cards = NewsCardManager.Instance;
        cards.LoadIfOutdated();
        TestServer.RunUntil(() => cards.CardsForList.Any());
        return cards;
    }

    [Fact]
    public void News_cards_are_shown_with_their_images_on_their_days_and_within_their_limits()
    {
        string pictures = Directory.CreateDirectory(Path.Combine(server.Folder, "Settings", "Pictures")).FullName;
        File.WriteAllBytes(Path.Combine(pictures, "small.png"), Png(0));
        File.WriteAllBytes(Path.Combine(pictures, "huge.png"), Png(200));
        // Lies one folder above the pictures, so that the path "../secret.png" leads to a file
        // that really exists.
        File.WriteAllText(Path.Combine(server.Folder, "Settings", "secret.png"), "no picture");
        server.WriteSetting(
            "Cards",
            $$"""
            [
              { "id": "twice", "title": "Twice", "picture": "small.png", "inAll": 2 },
              { "id": "huge", "title": "Huge", "picture": "huge.png", "chance": 0 },
              { "id": "beside", "title": "Beside", "picture": "../secret.png", "chance": 0, "inList": false },
              { "id": "past", "title": "Past", "until": "{{server.Clock.UtcNow.AddDays(-1):yyyy-MM-dd}}" },
              { "id": "slip", "title": "Slip", "page": "javascript:alert(1)" }
            ]
            """
        );
        NewsCardManager cards = LoadCards();
        // The others are missing for different reasons: one is not meant for the list, one ended
        // yesterday by the server's clock, and one has a script as its page.
        Assert.Equal(["twice", "huge"], cards.CardsForList.Select(static card => card.Id));
        // The huge picture would be 256 × 200 + 1 = 51,201 pixels wide. Its card is still listed,
        // but without an image.
        Assert.Equal("", cards.CardsForList.Last().Picture);
        TestServer.RunUntil(() => ImageDownloader.Find(cards.CardsForList.First().Picture) != null);
        // The third choice finds nothing, as the limit of 2 is used up and the huge card has a
        // chance of 0. Join turns null into an empty string, hence the space at the end.
        Assert.Equal(
            "twice twice ",
            string.Join(' ', cards.ChooseNextCard()?.Id, cards.ChooseNextCard()?.Id, cards.ChooseNextCard()?.Id)
        );
    }

    /// <summary>A list can open while images are still loading, and several cards can share one image.</summary>
    [Fact]
    public void Every_caller_that_requests_an_image_is_notified_when_it_is_available()
    {
        string pictures = Directory.CreateDirectory(Path.Combine(server.Folder, "Settings", "Pictures")).FullName;
        // The extra bytes prolong the download, so that further callers can ask while it is still
        // running.
        File.WriteAllBytes(Path.Combine(pictures, "shared.png"), [.. Png(0), .. new byte[900_000]]);
        server.WriteSetting("Cards", """[{ "id": "one", "title": "One", "picture": "shared.png" }]""");
        NewsCardManager cards = LoadCards();
        string picture = cards.CardsForList.First().Picture;
        int heard = 0;
        for (int asker = 0; asker < 12; asker++)
            ImageDownloader.Download(picture, cards, () => heard++);
        TestServer.RunUntil(() => heard == 12);
        // The image is already there now, but a new caller must be notified all the same.
        ImageDownloader.Download(picture, cards, () => heard++);
        TestServer.RunUntil(() => heard == 13);
    }

    [Fact]
    public void News_card_below_a_result_counts_as_seen_only_once_however_long_it_stays_there()
    {
        server.WriteSetting("Cards", """[{ "id": "twice", "title": "Twice", "inAll": 2 }]""");
        NewsCardManager cards = LoadCards();
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        SmallNewsCard.ShowBelow(new GameObject("Result").Transform);
        RunFrames(30 * 60);
        // Of two permitted showings, the long one below the result has used one. So exactly one
        // more choice succeeds.
        Assert.NotNull(cards.ChooseNextCard());
        Assert.Null(cards.ChooseNextCard());
    }

    [Fact]
    public void News_card_below_a_result_does_not_change_while_the_game_is_in_the_background()
    {
        server.WriteSetting(
            "Cards",
            """[{ "id": "one", "title": "One", "inAll": 1 }, { "id": "other", "title": "Other", "inAll": 1 }]"""
        );
        NewsCardManager cards = LoadCards();
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        SmallNewsCard.ShowBelow(new GameObject("Result").Transform);
        World.SetInBackground(true);
        Run(30);
        World.SetInBackground(false);
        // Each card may be shown once. If the display had moved on in the background, both would
        // be used up and nothing would be left to choose.
        Assert.NotNull(cards.ChooseNextCard());
    }
}
