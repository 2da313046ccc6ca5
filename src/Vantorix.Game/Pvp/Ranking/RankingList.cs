namespace Vantorix.Game;

/// <summary>A leaderboard that can scroll to a player's row.</summary>
public sealed class RankingList : RecycledList<RankingEntry>
{
    float ScrollRange => ScrollView.Content!.Height - WindowHeight;

    float WindowHeight => ScrollView.Content!.Transform.Parent!.GameObject.Get<UIRect>()!.Size.Y;

    float RowHeight => RowTemplate.SizeDelta.Y + Spacing;

    /// <summary>Returns the distance from the top of the list to the middle of the row with that place.</summary>
    float GetRowMiddle(float place) => (place - 0.5f) * RowHeight;

    /// <summary>Scrolls the row to the middle of the window, as far as the list allows.</summary>
    /// <param name="place">Place of the row. A fraction means a point between two rows.</param>
    public void ScrollToPlace(float place)
    {
        if (ScrollRange > 0)
        {
            float scrolled = Math.Clamp((GetRowMiddle(place) - WindowHeight / 2) / ScrollRange, 0, 1);
            ScrollView.ScrollPosition = new Vector2(0, 1 - scrolled);
        }
        RefreshVisibleRows();
    }

    /// <summary>Returns how far the row is above the middle of the window.</summary>
    public float GetOffsetFromMiddle(float place)
    {
        float scrolled = Math.Max(0, ScrollRange) * (1 - ScrollView.ScrollPosition.Y);
        return WindowHeight / 2 - (GetRowMiddle(place) - scrolled);
    }
}
