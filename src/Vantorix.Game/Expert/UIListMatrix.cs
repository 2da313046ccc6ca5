namespace Vantorix.Game;

/// <summary>Everything that the matrix can give: what has been begun comes first, what is complete last.</summary>
public sealed class UIListMatrix : SingletonPopup<UIListMatrix>
{
    public Transform list = null!;

    public void Show() => Show(null, true, null);

    protected override void Start()
    {
        MatrixRank[] ranks = [MatrixRank.EXPERT_ITEM, MatrixRank.RANK_S, MatrixRank.RANK_A, MatrixRank.RANK_B];
        IEnumerable<MatrixItem> items = ranks.SelectMany(static rank => MatrixItem.Of(rank)).Where(static item => item.IsInPieces)
            .OrderBy(static item => item.IsOwned ? 2 : item.Collected > 0 ? 0 : 1);
        foreach (MatrixItem item in items)
            Templates.Create("UI/MatrixCell", parent: list).Get<UIItemMatrix>()!.Show(item.Rank, item);
    }
}
