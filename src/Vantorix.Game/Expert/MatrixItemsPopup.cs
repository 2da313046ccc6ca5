namespace Vantorix.Game;

/// <summary>
/// A list of items that come in pieces: all items of the matrix, or the possible results of a draw. Started ones come
/// first, complete ones last.
/// </summary>
public sealed class MatrixItemsPopup : SingletonPopup<MatrixItemsPopup>
{
    const int Columns = 5;
    const float RowHeight = 124;
    const float HeightWithoutRows = 150;

    public Transform ItemContainer = null!;
    public UIRect Frame = null!;
    public Text TitleText = null!;

    IEnumerable<MatrixItem> items = [];

    public void Show()
    {
        MatrixRank[] ranks = [MatrixRank.ExpertItem, MatrixRank.S, MatrixRank.A, MatrixRank.B];
        Show(
            "matrix_all",
            ranks.SelectMany(static rank => MatrixItem.GetItems(rank)).Where(static item => item.IsInPieces)
        );
    }

    public static void ShowItemsOfRank(MatrixRank rank) => ShowPossibleItems(MatrixItemPicker.GetPossibleItems(rank));

    public static void ShowPossibleItems(IEnumerable<MatrixItem> items)
    {
        SoundManager.PlayClick();
        Instance.Show("matrix_one_of", items);
    }

    void Show(string titleKey, IEnumerable<MatrixItem> items)
    {
        TitleText.Value = Localize(titleKey);
        this.items = items;
        ShowOnTop();
    }

    static int GetItemOrder(MatrixItem item)
    {
        const int Started = 0;
        const int NotStarted = 1;
        const int Complete = 2;
        if (item.IsFullyUnlocked)
            return Complete;
        return item.CollectedPieces > 0 ? Started : NotStarted;
    }

    /// <summary>
    /// Fills the list. Once is enough, because the popup is destroyed when it closes. The panel shrinks to fit a short
    /// list.
    /// </summary>
    protected override void Start()
    {
        MatrixItem[] sorted = [.. items.OrderBy(GetItemOrder)];
        int rows = (sorted.Length + Columns - 1) / Columns;
        Frame.SizeDelta = Frame.SizeDelta with
        {
            Y = Math.Min(Frame.SizeDelta.Y, HeightWithoutRows + RowHeight * rows),
        };
        foreach (MatrixItem item in sorted)
        {
            MatrixSlotView cell = Templates.Create("UI/MatrixSlotView", parent: ItemContainer).Get<MatrixSlotView>()!;
            cell.Show(item.Rank, item);
            cell.Button.Clicked.SetOnlyListener(() => ItemInfoPopup.Show(item));
        }
    }
}
