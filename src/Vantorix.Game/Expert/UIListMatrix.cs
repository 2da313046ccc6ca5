namespace Vantorix.Game;

/// <summary>
/// A list of items that come in pieces: all items of the matrix, or the possible results of a draw. Started ones come
/// first, complete ones last.
/// </summary>
public sealed class UIListMatrix : SingletonPopup<UIListMatrix>
{
    const int Columns = 5;
    const float RowHeight = 124;
    const float HeightWithoutRows = 150;

    public Transform list = null!;
    public UIRect frame = null!;
    public Text txtTitle = null!;

    IEnumerable<MatrixItem> items = [];

    public void Show()
    {
        MatrixRank[] ranks = [MatrixRank.EXPERT_ITEM, MatrixRank.RANK_S, MatrixRank.RANK_A, MatrixRank.RANK_B];
        Show("matrix_all", ranks.SelectMany(static rank => MatrixItem.Of(rank)).Where(static item => item.IsInPieces));
    }

    public static void ShowDrawn(MatrixRank rank) => ShowPossibleItems(ItemManager.PossibleItems(rank));

    /// <summary>Shows the possible results of a draw.</summary>
    public static void ShowPossibleItems(IEnumerable<MatrixItem> items)
    {
        SoundManager.PlayClick();
        Instance.Show("matrix_one_of", items);
    }

    void Show(string titleKey, IEnumerable<MatrixItem> items)
    {
        txtTitle.Value = Localize(titleKey);
        this.items = items;
        ShowOnTop();
    }

    /// <summary>Started items come first, complete ones last.</summary>
    static int SortOrder(MatrixItem item)
    {
        if (item.IsOwned)
            return 2;
        return item.Collected > 0 ? 0 : 1;
    }

    /// <summary>Fills the list. The panel shrinks to fit a short one.</summary>
    protected override void Start()
    {
        MatrixItem[] sorted = [.. items.OrderBy(SortOrder)];
        int rows = (sorted.Length + Columns - 1) / Columns;
        frame.SizeDelta = frame.SizeDelta with
        {
            Y = Math.Min(frame.SizeDelta.Y, HeightWithoutRows + RowHeight * rows),
        };
        foreach (MatrixItem item in sorted)
        {
            UIItemMatrix cell = Templates.Create("UI/MatrixCell", parent: list).Get<UIItemMatrix>()!;
            cell.Show(item.Rank, item);
            cell.button.OnClick.Set(() => UIItemInfo.Show(item));
        }
    }
}
