using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The news cards of the server's operator, and which one is shown next. Without any, the feature is hidden.
/// </summary>
public sealed class NewsCardManager : PersistentSingleton<NewsCardManager>
{
    const string ShownCountKey = "currentShowTimeInGame";
    const string ShownTodayKey = "cardShownToday";
    const string ShownDayKey = "cardShownOn";
    const double SecondsBetweenRequests = 600;

    NewsCard[] cards = [];
    double lastRequestTime = double.NegativeInfinity;
    int lastShownIndex = -1;

    public IEnumerable<NewsCard> CardsForList => cards.Where(static card => card.IsInList);

    /// <summary>
    /// Loads the cards again from time to time, because the operator may change them while the game runs.
    /// </summary>
    public void LoadIfOutdated()
    {
        if (!ServerLink.IsOpen || Time.UnscaledNow - lastRequestTime < SecondsBetweenRequests)
            return;
        lastRequestTime = Time.UnscaledNow;
        ServerLink.RequestText(
            ServerEndpoints.NewsCards,
            this,
            text =>
            {
                // Without an answer, the next call may try again at once.
                if (text == null)
                    lastRequestTime = double.NegativeInfinity;
                SetCards(ParseCards(text));
            }
        );
    }

    static NewsCard[]? ParseCards(string? text)
    {
        try
        {
            return text == null ? null : JsonSerializer.Deserialize<NewsCard[]>(text);
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read the news cards: " + error.Message);
            return null;
        }
    }

    void SetCards(NewsCard[]? loaded)
    {
        if (loaded == null)
            return;
        cards = loaded;
        foreach (NewsCard card in cards)
            ImageDownloader.Download(card.Picture, this, static () => { });
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.RefreshEntries();
    }

    /// <summary>
    /// Chooses the next card to show, and counts it as shown. The cards take turns, beginning with a random one. A card
    /// is skipped if it has reached one of its limits, or by chance.
    /// </summary>
    public NewsCard? ChooseNextCard(HashSet<string>? excludedIds = null)
    {
        int start = lastShownIndex < 0 ? GameRandom.Range(0, Math.Max(1, cards.Length)) : lastShownIndex + 1;
        for (int i = 0; i < cards.Length; i++)
        {
            int index = (start + i) % cards.Length;
            NewsCard card = cards[index];
            if (
                excludedIds?.Contains(card.Id) == true
                || !CanShow(card)
                || GameRandom.Range(0, 100) >= card.ChancePercent
            )
                continue;
            lastShownIndex = index;
            CountAsShown(card);
            return card;
        }
        return null;
    }

    static bool CanShow(NewsCard card) =>
        IsWithinLimit(SaveData.GetInt(ShownCountKey + card.Id), card.MaxShownInTotal)
        && IsWithinLimit(GetShownToday(card), card.MaxShownPerDay);

    /// <summary>A limit of 0 means that there is none.</summary>
    static bool IsWithinLimit(int shownCount, int limit) => limit == 0 || shownCount < limit;

    static int GetShownToday(NewsCard card) =>
        SaveData.GetInt(ShownDayKey + card.Id) == GameCalendar.Today ? SaveData.GetInt(ShownTodayKey + card.Id) : 0;

    static void CountAsShown(NewsCard card)
    {
        SaveData.AddInt(ShownCountKey + card.Id, 1);
        SaveData.SetInt(ShownTodayKey + card.Id, GetShownToday(card) + 1);
        SaveData.SetInt(ShownDayKey + card.Id, GameCalendar.Today);
    }
}
