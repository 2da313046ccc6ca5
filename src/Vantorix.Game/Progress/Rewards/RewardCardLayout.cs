namespace Vantorix.Game;

/// <summary>Arranges the cards of new rewards in rows, and fits their panel to them.</summary>
static class RewardCardLayout
{
    const int MaxColumns = 4;
    const float CardWidth = 150;
    const float CardHeight = 186;

    const float SpaceAboveCards = 76;
    const float SpaceBelowCards = 150;

    /// <summary>Five or six cards look better in two rows of three.</summary>
    static int GetColumnCount(int count) => count is 5 or 6 ? 3 : MaxColumns;

    static int GetRowCount(int count) => (count + GetColumnCount(count) - 1) / GetColumnCount(count);

    /// <summary>Returns the positions of all cards. Each row is centred.</summary>
    public static IEnumerable<Vector2> GetPositions(int count, float width, float height)
    {
        int columns = GetColumnCount(count);
        int rows = GetRowCount(count);
        for (int i = 0; i < count; i++)
        {
            int column = i % columns;
            int row = i / columns;
            int cardsInRow = Math.Min(columns, count - row * columns);
            yield return new Vector2((column - (cardsInRow - 1) / 2f) * width, ((rows - 1) / 2f - row) * height);
        }
    }

    public static void Arrange(List<RewardCard> cards, int count)
    {
        foreach ((int i, Vector2 position) in GetPositions(count, CardWidth, CardHeight).Index())
            cards[i].GameObject.Get<UIRect>()!.AnchoredPosition = position;
    }

    /// <summary>Fits the height of the panel to its cards, and to what it shows above and below them.</summary>
    public static void FitHeight(UIRect panel, UIRect cards, int count, float headerHeight, float footerHeight)
    {
        panel.SizeDelta = panel.SizeDelta with
        {
            Y = SpaceAboveCards + headerHeight + CardHeight * GetRowCount(count) + footerHeight + SpaceBelowCards,
        };
        cards.AnchoredPosition = new Vector2(0, (footerHeight + SpaceBelowCards - SpaceAboveCards - headerHeight) / 2);
    }
}
