/*
 * Fills a popup with one plate per listed card, fits its frame to them, and defines the home entry
 * that is needed only while a card is listed.
 */
namespace Vantorix.Game;

/// <summary>Lists all news cards that the operator wants in the list.</summary>
public sealed class NewsCardList : SingletonPopup<NewsCardList>
{
    const float RowHeight = 162;
    const float FramePadding = 120;
    const float MaxHeight = 960;

    public UIRect frame = null!;
    public Transform scrollViewContent = null!;

    public void Open()
    {
        AnalyticsManager.Instance.SubMenuAction(MenuPlace.Cards);
        foreach (NewsCard card in NewsCardManager.Instance.Listed)
            Templates.Create("UI/CrossAdsItem", parent: scrollViewContent).Get<CardPlate>()!.Show(card);
        // Must follow the loop, because ChildCount sets the height: 3 rows give 120 + 3 * 162 =
        // 606, while 6 would give 1092 and are capped at 960.
        frame.SizeDelta = frame.SizeDelta with
        {
            Y = Math.Min(MaxHeight, FramePadding + RowHeight * scrollViewContent.ChildCount),
        };
        Show();
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Cards = new("whats_on", "icons/cards", HomePlace.Right, 96)
    {
        IsNeeded = static () => NewsCardManager.Instance.Listed.Any(),
        Open = static () => NewsCardList.Instance.Open(),
    };
}
