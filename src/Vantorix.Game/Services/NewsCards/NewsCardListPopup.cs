/*
 * Rebuilds the rows of a popup from NewsCardManager at each opening, sizes the frame to match, and
 * defines the home entry that opens it while there are cards to list.
 */
namespace Vantorix.Game;

/// <summary>Lists all news cards that the operator wants in the list.</summary>
public sealed class NewsCardListPopup : SingletonPopup<NewsCardListPopup>
{
    const float RowHeight = 162;
    const float FramePadding = 120;
    const float MaxHeight = 960;

    public UIRect Frame = null!;
    public Transform RowContainer = null!;

    public void Open()
    {
        AnalyticsManager.Instance.ReportMenuOpened(MenuFeature.NewsCards);
        // Rows from an earlier opening would otherwise stay beside the new ones.
        RowContainer.DestroyChildren();
        foreach (NewsCard card in NewsCardManager.Instance.CardsForList)
            Templates.Create("UI/NewsCardView", parent: RowContainer).Get<NewsCardView>()!.Show(card);
        // The frame grows by 162 per row up to the cap: 5 rows give 930, and from 6 on it stays at
        // 960.
        Frame.SizeDelta = Frame.SizeDelta with
        {
            Y = Math.Min(MaxHeight, FramePadding + RowHeight * RowContainer.ChildCount),
        };
        Show();
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Cards = new("news_cards_title", "icons/cards", HomePlace.Right, order: 96)
    {
        IsNeeded = static () => NewsCardManager.Instance.CardsForList.Any(),
        OpenAction = static () => NewsCardListPopup.Instance.Open(),
    };
}
