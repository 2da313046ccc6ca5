namespace Vantorix.Game;

/// <summary>Shows the goods of a pack, as large as its box allows.</summary>
public sealed class GoodsView : Component
{
    public const float CellWidth = 150;
    public const float CellHeight = 182;

    /// <summary>Smallest scale at which names are shown. Below it they would be unreadable.</summary>
    const float MinScaleForNames = 0.8f;

    /// <summary>The place of an amount below the icon.</summary>
    static readonly (float Height, float Y) AmountArea = (40, 20);

    /// <summary>The place of a name below the icon. It may take two lines.</summary>
    static readonly (float Height, float Y) NameArea = (54, 13);

    /// <summary>Font size of the text below an icon of full size.</summary>
    const float FontSize = 30;

    /// <summary>On smaller icons, the text is enlarged so that it appears at least this large on the screen.</summary>
    const float MinFontSizeOnScreen = 22;

    /// <summary>Largest font size that fits below the icon.</summary>
    const float MaxFontSize = 46;

    /// <summary>Space between the texts of neighbouring icons.</summary>
    const float TextMargin = 4;

    /// <summary>Most icons in a row if <see cref="MaxColumns"/> is 0.</summary>
    const int MaxAutomaticColumns = 6;

    readonly List<RewardCard> cells = [];

    /// <summary>Most icons in a row. With 0, the view uses the number that makes them largest.</summary>
    public int MaxColumns;

    /// <summary>Largest scale of the icons.</summary>
    public float MaxScale = 1;

    /// <param name="isTaken">
    /// Whether the goods have been granted already. If not, the view also shows what replaces those that the player
    /// does not need.
    /// </param>
    public void Show(IReadOnlyList<PackItem> goods, bool isTaken = false)
    {
        while (cells.Count < goods.Count)
            cells.Add(Templates.Create("UI/RewardCard", parent: Transform).Get<RewardCard>()!);
        Vector2 box = GameObject.GetOrAdd<UIRect>().Size;
        int columns = MaxColumns > 0 ? MaxColumns : ChooseColumnCount(goods.Count, box);
        int rows = CountRows(goods.Count, columns);
        float scale = CalculateScale(goods.Count, columns, box);
        for (int i = 0; i < cells.Count; i++)
        {
            RewardCard cell = cells[i];
            bool isUsed = i < goods.Count;
            cell.GameObject.SetActive(isUsed);
            if (!isUsed)
                continue;
            int row = i / columns;
            int column = i % columns;
            int cellsInRow = Math.Min(columns, goods.Count - row * columns);
            // A single icon can use the space on both sides for its name.
            bool usesFullWidth = cellsInRow == 1 && scale >= MinScaleForNames;
            float extraTextWidth = usesFullWidth ? box.X / scale - CellWidth : -TextMargin;
            ShowItem(cell, goods[i], isTaken, scale, extraTextWidth);
            cell.Transform.LocalScale = new Vector2(scale);
            // Each row is centred in the box, and so are all rows together.
            float x = (column - (cellsInRow - 1) / 2f) * CellWidth;
            float y = ((rows - 1) / 2f - row) * CellHeight;
            cell.GameObject.Get<UIRect>()!.AnchoredPosition = scale * new Vector2(x, y);
        }
    }

    /// <summary>
    /// Makes a tap on an icon run <paramref name="onClick"/> instead of explaining the item. Its tooltip remains.
    /// </summary>
    public void SetClickAction(Action onClick) => cells.ForEach(cell => cell.ClickAction = onClick);

    public static int CountRows(int count, int columns) => Math.Max(1, (count + columns - 1) / columns);

    /// <summary>Returns the number of columns with which the icons are largest.</summary>
    int ChooseColumnCount(int count, Vector2 box) =>
        Enumerable.Range(1, MaxAutomaticColumns).MaxBy(columns => CalculateScale(count, columns, box));

    /// <summary>Returns the largest scale at which all icons fit into the box.</summary>
    float CalculateScale(int count, int columns, Vector2 box)
    {
        int usedColumns = Math.Min(columns, Math.Max(1, count));
        float scaleByWidth = box.X / (usedColumns * CellWidth);
        float scaleByHeight = box.Y / (CountRows(count, columns) * CellHeight);
        return MathF.Min(MaxScale, MathF.Min(scaleByWidth, scaleByHeight));
    }

    static void ShowItem(RewardCard cell, PackItem item, bool isTaken, float scale, float extraTextWidth)
    {
        int sparePieces = isTaken ? 0 : item.SparePieces;
        int amount = item.ShownAmount - sparePieces;
        string name = scale < MinScaleForNames ? "" : ItemInfo.Of(item.DisplayedReward).Name;
        cell.Show(item.DisplayedReward, amount, name);
        PlaceText(cell, isName: amount == 0, scale, extraTextWidth);
        bool isOwned = !isTaken && item.IsOwnedUnlock;
        cell.ClickAction = FindClickAction(item, isOwned);
        cell.PieceMark?.SetActive(item.IsPiece);
        TooltipTarget.Attach(cell.GameObject, item);
        cell.ItemImage.Sprite = item.Icon;
        if (isOwned)
            cell.MarkAsOwned(Rewards.GetReplacement(item.DisplayedReward));
        else if (sparePieces > 0 && amount == 0)
            cell.MarkAsOwned(new Prize(RewardType.RandomEvolveStone, sparePieces));
        else if (sparePieces > 0)
            cell.ShowReplacementStones(sparePieces);
    }

    /// <summary>Makes the text larger on small icons, so that it stays readable.</summary>
    static void PlaceText(RewardCard cell, bool isName, float scale, float extraWidth)
    {
        float fontSize = Math.Clamp(MinFontSizeOnScreen / scale, FontSize, MaxFontSize);
        (float height, float y) = NameArea;
        if (!isName)
        {
            height = AmountArea.Height * fontSize / FontSize;
            y = AmountArea.Y - (fontSize - FontSize) / 3;
        }
        cell.AmountText.FontSize = fontSize;
        UIRect area = cell.AmountText.GameObject.Get<UIRect>()!;
        area.SizeDelta = new Vector2(extraWidth, height);
        area.AnchoredPosition = new Vector2(0, y);
    }

    /// <summary>Returns what explains the item when its icon is tapped; null for the usual description.</summary>
    static Action? FindClickAction(PackItem item, bool isOwned)
    {
        if (item.IsPiece)
            return () => ItemInfoPopup.Show(Prize.CreatePiece(item.DisplayedReward));
        if (isOwned)
            return () => ItemInfoPopup.ShowFuturePrize(new Prize(item.DisplayedReward, 1));
        return item.Explain;
    }
}
