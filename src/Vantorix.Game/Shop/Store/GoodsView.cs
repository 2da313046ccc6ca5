namespace Vantorix.Game;

/// <summary>Shows the goods of a pack, as large as its box allows.</summary>
public sealed class GoodsView : Component
{
    public const float CellWidth = 150;
    public const float CellHeight = 182;

    /// <summary>Smallest scale at which names are shown. Below it they would be unreadable.</summary>
    const float MinScaleForNames = 0.8f;

    /// <summary>
    /// Height and position of the text below the icon: an amount, or a name, which may take two lines.
    /// </summary>
    static readonly (float Height, float Y) AmountArea = (40, 20);
    static readonly (float Height, float Y) NameArea = (54, 13);

    /// <summary>
    /// Font sizes of the amount: on a card of full size, the smallest on the screen, and the largest that fits below
    /// the icon.
    /// </summary>
    const float FontSize = 30;
    const float MinFontSizeOnScreen = 22;
    const float MaxFontSize = 46;

    readonly List<ItemRewardAll> cells = [];

    /// <summary>Most icons in a row. With 0, the view uses the number that makes them largest.</summary>
    public int columns;

    /// <summary>Largest scale of the icons.</summary>
    public float maxScale = 1;

    /// <summary>
    /// Makes a tap on an icon run <paramref name="press"/> instead of explaining the item. Its tooltip remains.
    /// </summary>
    public void SetClickAction(Action press) => cells.ForEach(cell => cell.explain = press);

    public static int RowsOf(int count, int columns) => Math.Max(1, (count + columns - 1) / columns);

    float ScaleOf(int count, int columns, Vector2 box) =>
        MathF.Min(
            maxScale,
            MathF.Min(
                box.X / (Math.Min(columns, Math.Max(1, count)) * CellWidth),
                box.Y / (RowsOf(count, columns) * CellHeight)
            )
        );

    /// <summary>
    /// Shows the goods. If <paramref name="isTaken"/>, they have been granted already, so the view leaves out what
    /// duplicates would be replaced with.
    /// </summary>
    public void Show(IReadOnlyList<PackItem> goods, bool isTaken = false)
    {
        while (cells.Count < goods.Count)
            cells.Add(Templates.Create("UI/RewardCard", parent: Transform).Get<ItemRewardAll>()!);
        Vector2 box = GameObject.GetOrAdd<UIRect>().Size;
        int columns =
            this.columns > 0 ? this.columns : Enumerable.Range(1, 6).MaxBy(some => ScaleOf(goods.Count, some, box));
        int rows = RowsOf(goods.Count, columns);
        float scale = ScaleOf(goods.Count, columns, box);
        float letters = Math.Clamp(MinFontSizeOnScreen / scale, FontSize, MaxFontSize);
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].GameObject.SetActive(i < goods.Count);
            if (i >= goods.Count)
                continue;
            int inRow = Math.Min(columns, goods.Count - i / columns * columns);
            int spare = isTaken ? 0 : goods[i].Spare;
            int amount = goods[i].ShownAmount - spare;
            cells[i]
                .Show(
                    goods[i].DisplayedReward,
                    amount,
                    scale < MinScaleForNames ? "" : ItemInfo.Of(goods[i].DisplayedReward).Name
                );
            (float height, float y) =
                amount == 0
                    ? NameArea
                    : (AmountArea.Height * letters / FontSize, AmountArea.Y - (letters - FontSize) / 3);
            cells[i].txtValue.FontSize = letters;
            UIRect words = cells[i].txtValue.GameObject.Get<UIRect>()!;
            // A single icon can use the space on both sides for its name.
            float wider = inRow == 1 && scale >= MinScaleForNames ? box.X / scale - CellWidth : -4;
            words.SizeDelta = new Vector2(wider, height);
            words.AnchoredPosition = new Vector2(0, y);
            PackItem good = goods[i];
            bool isHad = !isTaken && good.IsOwnedUnlock;
            cells[i].explain =
                good.IsPiece ? () => UIItemInfo.Show(Prize.PieceOf(good.DisplayedReward))
                : isHad ? () => UIItemInfo.ShowFuturePrize(new Prize(good.DisplayedReward, 1))
                : good.Explain;
            cells[i].piece?.SetActive(good.IsPiece);
            TooltipTarget.Attach(cells[i].GameObject, good);
            cells[i].imgItem.Sprite = goods[i].Icon;
            if (isHad)
                cells[i].MarkAsOwned(Rewards.ReplacementFor(good.DisplayedReward));
            else if (spare > 0 && amount == 0)
                cells[i].MarkAsOwned(new Prize(TypeRewardAll.RANDOM_EVOLVE_STONE, spare));
            else if (spare > 0)
                cells[i].AddStones(spare);
            cells[i].Transform.LocalScale = new Vector2(scale);
            cells[i].GameObject.Get<UIRect>()!.AnchoredPosition =
                scale
                * new Vector2(
                    (i % columns - (inRow - 1) / 2f) * CellWidth,
                    ((rows - 1) / 2f - i / columns) * CellHeight
                );
        }
    }
}
