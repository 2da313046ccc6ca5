namespace Vantorix.Game;

/// <summary>Shows the goods of a pack, each on a card. The cards are as large as the view's box allows.</summary>
public sealed class GoodsView : Component
{
    public const float CardWidth = 150;
    public const float CardHeight = 182;

    /// <summary>Smallest scale at which names are shown. Below it they would be unreadable.</summary>
    const float MinScaleForNames = 0.8f;

    /// <summary>The place of an amount below the icon.</summary>
    static readonly (float Height, float Y) AmountArea = (40, 20);

    /// <summary>The place of a name below the icon. It may take two lines.</summary>
    static readonly (float Height, float Y) NameArea = (54, 13);

    /// <summary>Font size of the text on a card of full size.</summary>
    const float FontSize = 30;

    /// <summary>On smaller cards, the text is enlarged so that it appears at least this large on the screen.</summary>
    const float MinFontSizeOnScreen = 22;

    /// <summary>Largest font size that fits below the icon.</summary>
    const float MaxFontSize = 46;

    /// <summary>Space between the texts of neighbouring cards.</summary>
    const float TextMargin = 4;

    /// <summary>Most cards in a row if <see cref="MaxColumns"/> is 0.</summary>
    const int MaxAutomaticColumns = 6;

    readonly List<RewardCard> cards = [];

    /// <summary>Most cards in a row. With 0, the view uses the number that makes them largest.</summary>
    public int MaxColumns;

    /// <summary>Largest scale of the cards.</summary>
    public float MaxScale = 1;

    /// <param name="isTaken">
    /// Whether the goods have been granted already. If not, the view also shows what replaces those that the player
    /// does not need.
    /// </param>
    public void Show(IReadOnlyList<PackItem> goods, bool isTaken = false)
    {
        while (cards.Count < goods.Count)
            cards.Add(Templates.Create("UI/RewardCard", parent: Transform).Get<RewardCard>()!);
        Vector2 box = GameObject.GetOrAdd<UIRect>().Size;
        int columns = MaxColumns > 0 ? MaxColumns : ChooseColumnCount(goods.Count, box);
        int rows = CountRows(goods.Count, columns);
        float scale = CalculateScale(goods.Count, columns, box);
        for (int i = 0; i < cards.Count; i++)
        {
            RewardCard card = cards[i];
            bool isUsed = i < goods.Count;
            card.GameObject.SetActive(isUsed);
            if (!isUsed)
                continue;
            ShowItem(card, goods[i], isTaken, showsName: scale >= MinScaleForNames);
            int row = i / columns;
            int column = i % columns;
            int cardsInRow = Math.Min(columns, goods.Count - row * columns);
            // A single card can use the space on both sides for its name.
            bool usesFullWidth = cardsInRow == 1 && scale >= MinScaleForNames;
            PlaceText(card, scale, extraWidth: usesFullWidth ? box.X / scale - CardWidth : -TextMargin);
            card.Transform.LocalScale = new Vector2(scale);
            // Each row is centred in the box, and so are all rows together.
            float x = (column - (cardsInRow - 1) / 2f) * CardWidth;
            float y = ((rows - 1) / 2f - row) * CardHeight;
            card.GameObject.Get<UIRect>()!.AnchoredPosition = scale * new Vector2(x, y);
        }
    }

    /// <summary>
    /// Makes a tap on a card run <paramref name="onClick"/> instead of explaining the item. Its tooltip remains.
    /// </summary>
    public void SetClickAction(Action onClick) => cards.ForEach(card => card.ClickAction = onClick);

    public static int CountRows(int count, int columns) => Math.Max(1, (count + columns - 1) / columns);

    /// <summary>Returns the number of columns with which the cards are largest.</summary>
    int ChooseColumnCount(int count, Vector2 box) =>
        Enumerable.Range(1, MaxAutomaticColumns).MaxBy(columns => CalculateScale(count, columns, box));

    /// <summary>Returns the largest scale at which all cards fit into the box.</summary>
    float CalculateScale(int count, int columns, Vector2 box)
    {
        int usedColumns = Math.Min(columns, Math.Max(1, count));
        float scaleByWidth = box.X / (usedColumns * CardWidth);
        float scaleByHeight = box.Y / (CountRows(count, columns) * CardHeight);
        return MathF.Min(MaxScale, MathF.Min(scaleByWidth, scaleByHeight));
    }

    static void ShowItem(RewardCard card, PackItem item, bool isTaken, bool showsName)
    {
        int sparePieces = isTaken ? 0 : item.SparePieces;
        int usefulAmount = item.ShownAmount - sparePieces;
        bool isOwned = !isTaken && item.IsAlreadyOwned;
        card.Show(item.DisplayedReward, usefulAmount, showsName ? ItemInfo.Of(item.DisplayedReward).Name : "");
        card.ItemImage.Sprite = item.Icon;
        card.PieceMark?.SetActive(item.IsPiece);
        card.ClickAction = FindClickAction(item, isOwned);
        TooltipTarget.Attach(card.GameObject, item);
        if (isOwned)
        {
            card.MarkAsOwned();
            card.ShowReplacement(Rewards.GetReplacement(item.DisplayedReward));
        }
        else if (sparePieces > 0)
        {
            if (usefulAmount == 0)
                card.MarkAsOwned();
            card.ShowReplacement(new Prize(RewardType.RandomEvolveStone, sparePieces));
        }
    }

    /// <summary>Places the name or the amount. On small cards, the text is larger, so that it stays readable.</summary>
    static void PlaceText(RewardCard card, float scale, float extraWidth)
    {
        float fontSize = Math.Clamp(MinFontSizeOnScreen / scale, FontSize, MaxFontSize);
        (float height, float y) = NameArea;
        // A card with an amount of 0 shows the name of the item instead.
        if (card.Amount != 0)
        {
            height = AmountArea.Height * fontSize / FontSize;
            y = AmountArea.Y - (fontSize - FontSize) / 3;
        }
        card.AmountText.FontSize = fontSize;
        UIRect area = card.AmountText.GameObject.Get<UIRect>()!;
        area.SizeDelta = new Vector2(extraWidth, height);
        area.AnchoredPosition = new Vector2(0, y);
    }

    /// <summary>Returns what explains the item when its card is tapped; null for the usual description.</summary>
    static Action? FindClickAction(PackItem item, bool isOwned)
    {
        if (item.IsPiece)
            return () => ItemInfoPopup.Show(Prize.CreatePiece(item.DisplayedReward));
        if (isOwned)
            return () => ItemInfoPopup.ShowFuturePrize(new Prize(item.DisplayedReward, 1));
        return item.Explain;
    }
}
