namespace Vantorix.Game;

/// <summary>Shows what a pack holds, as large as its box allows.</summary>
public sealed class GoodsView : Component
{
    public const float CellWidth = 150, CellHeight = 182;

    /// <summary>On smaller cards a name could not be read.</summary>
    const float LeastForNames = 0.8f;

    /// <summary>Below the picture: a name may take two lines.</summary>
    static readonly (float Height, float Y) RoomOfNumber = (40, 20), RoomOfName = (54, 13);

    /// <summary>How large a number is written: on a whole card; at least on the screen, however small the card; and at most, so that it stays below its picture.</summary>
    const float Letters = 30, LeastOnScreen = 22, LargestLetters = 46;

    readonly List<ItemRewardAll> cells = [];

    /// <summary>The most in a row; 0 takes what makes the pictures largest.</summary>
    public int columns;

    /// <summary>How large the pictures may get where there is room.</summary>
    public float largest = 1;

    /// <summary>Where the whole view is to be pressed, a picture does not explain itself; the resting mouse still reads it.</summary>
    public void LeadTo(Action press) => cells.ForEach(cell => cell.explain = press);

    public static int RowsOf(int count, int columns) => Math.Max(1, (count + columns - 1) / columns);

    float ScaleOf(int count, int columns, Vector2 box) =>
        MathF.Min(largest, MathF.Min(box.X / (Math.Min(columns, Math.Max(1, count)) * CellWidth), box.Y / (RowsOf(count, columns) * CellHeight)));

    /// <summary>Of what is handed over already nothing can come again: <paramref name="isTaken"/> leaves out what would come instead.</summary>
    public void Show(IReadOnlyList<PackGood> goods, bool isTaken = false)
    {
        while (cells.Count < goods.Count)
            cells.Add(Templates.Create("UI/RewardCard", parent: Transform).Get<ItemRewardAll>()!);
        Vector2 box = GameObject.GetOrAdd<UIRect>().Size;
        int columns = this.columns > 0 ? this.columns : Enumerable.Range(1, 6).MaxBy(some => ScaleOf(goods.Count, some, box)), rows = RowsOf(goods.Count, columns);
        float scale = ScaleOf(goods.Count, columns, box), letters = Math.Clamp(LeastOnScreen / scale, Letters, LargestLetters);
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].GameObject.SetActive(i < goods.Count);
            if (i >= goods.Count)
                continue;
            int inRow = Math.Min(columns, goods.Count - i / columns * columns);
            int spare = isTaken ? 0 : goods[i].Spare, amount = goods[i].ShownAmount - spare;
            cells[i].Show(goods[i].Picture, amount, scale < LeastForNames ? "" : ItemInfo.Of(goods[i].Picture).Name);
            (float height, float y) = amount == 0 ? RoomOfName : (RoomOfNumber.Height * letters / Letters, RoomOfNumber.Y - (letters - Letters) / 3);
            cells[i].txtValue.FontSize = letters;
            UIRect words = cells[i].txtValue.GameObject.Get<UIRect>()!;
            // Who stands alone has the room at his sides for his name.
            float wider = inRow == 1 && scale >= LeastForNames ? box.X / scale - CellWidth : -4;
            (words.SizeDelta, words.AnchoredPosition) = (new Vector2(wider, height), new Vector2(0, y));
            PackGood good = goods[i];
            bool isHad = !isTaken && good.IsOwnedForGood;
            cells[i].explain = good.IsPiece ? () => UIItemInfo.Show(Prize.PieceOf(good.Picture)) : isHad ? () => UIItemInfo.ShowToCome(new Prize(good.Picture, 1)) : good.Explain;
            cells[i].piece?.SetActive(good.IsPiece);
            Explains.Tell(cells[i].GameObject, good);
            cells[i].imgItem.Sprite = goods[i].Icon;
            if (isHad)
                cells[i].MarkAsHad(Rewards.InsteadOf(good.Picture));
            else if (spare > 0 && amount == 0)
                cells[i].MarkAsHad(new Prize(TypeRewardAll.RANDOM_EVOLVE_STONE, spare));
            else if (spare > 0)
                cells[i].AddStones(spare);
            cells[i].Transform.LocalScale = new Vector2(scale);
            cells[i].GameObject.Get<UIRect>()!.AnchoredPosition = scale * new Vector2((i % columns - (inRow - 1) / 2f) * CellWidth, ((rows - 1) / 2f - i / columns) * CellHeight);
        }
    }
}
