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
    const double ReloadInterval = 600;

    NewsCard[] cards = [];
    double requestedAt = double.NegativeInfinity;
    int last = -1;

    public IEnumerable<NewsCard> Listed => cards.Where(static card => card.InList);

    /// <summary>
    /// Loads the cards again from time to time, because the operator may change them while the game runs.
    /// </summary>
    public void Preload()
    {
        if (!ServerLink.IsOpen || Time.UnscaledNow - requestedAt < ReloadInterval)
            return;
        requestedAt = Time.UnscaledNow;
        ServerLink.Read(
            Doors.Cards,
            this,
            text =>
            {
                if (text == null)
                    requestedAt = double.NegativeInfinity;
                SetCards(Read(text));
            }
        );
    }

    static NewsCard[]? Read(string? text)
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
            TextureDownloader.Load(card.Picture, this, static () => { });
        if (HomeController.instanceExists)
            HomeController.Instance.RefreshEntries();
    }

    /// <summary>
    /// Returns the next card that its limits and its chance allow, starting with a random one, and counts it as seen.
    /// </summary>
    public NewsCard? Next(HashSet<string>? except = null)
    {
        int start = last < 0 ? Rng.Range(0, Math.Max(1, cards.Length)) : last + 1;
        for (int i = 0; i < cards.Length; i++)
        {
            int index = (start + i) % cards.Length;
            NewsCard card = cards[index];
            if (except?.Contains(card.Id) == true || !MayShow(card) || Rng.Range(0, 100) >= card.Chance)
                continue;
            last = index;
            Count(card);
            return card;
        }
        return null;
    }

    static bool MayShow(NewsCard card) =>
        IsWithin(MGEncryptedData.GetInt(ShownCountKey + card.Id), card.InAll) && IsWithin(SeenToday(card), card.ADay);

    /// <summary>A limit of 0 means that there is none.</summary>
    static bool IsWithin(int seen, int limit) => limit == 0 || seen < limit;

    static int SeenToday(NewsCard card) =>
        MGEncryptedData.GetInt(ShownDayKey + card.Id) == GameCalendar.Today
            ? MGEncryptedData.GetInt(ShownTodayKey + card.Id)
            : 0;

    static void Count(NewsCard card)
    {
        MGEncryptedData.AddInt(ShownCountKey + card.Id, 1);
        MGEncryptedData.SetInt(ShownTodayKey + card.Id, SeenToday(card) + 1);
        MGEncryptedData.SetInt(ShownDayKey + card.Id, GameCalendar.Today);
    }
}
