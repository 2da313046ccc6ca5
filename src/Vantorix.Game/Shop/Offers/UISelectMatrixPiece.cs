namespace Vantorix.Game;

/// <summary>
/// Lets the player choose the item whose pieces a bought pack contains. Until then the pieces are stored as owed, and
/// if the popup is closed, it opens again when the game starts.
/// </summary>
public sealed class UISelectMatrixPiece : SingletonPopup<UISelectMatrixPiece>
{
    static readonly Dictionary<MatrixRank, string> OwedNames = new()
    {
        [MatrixRank.RANK_B] = "CHOICE_B",
        [MatrixRank.RANK_A] = "CHOICE_A",
        [MatrixRank.RANK_S] = "CHOICE_S",
        [MatrixRank.EXPERT_ITEM] = "CHOICE_EXPERT",
    };

    public Transform items = null!;
    public Button btnOk = null!;
    public Button btnClose = null!;
    public Text txtName = null!;

    readonly List<ChoiceCell> cells = [];
    MatrixRank rank;
    MatrixItem? selected;

    /// <summary>Returns the items that the player can choose from.</summary>
    internal static MatrixItem[] ChoiceOf(MatrixRank rank) =>
        [.. MatrixItem.Of(rank).Where(static item => item.IsInPieces)];

    public static void OfferChoice(MatrixRank rank, int pieces, string transaction)
    {
        OwedGoods.Add(new PackItem(OwedNames[rank], pieces), transaction);
        UISelectMatrixPiece popup = Instance;
        if (popup.IsShowed)
            return;
        popup.rank = rank;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnOk.OnClick.Set(ClickOK);
        btnOk.Interactable = false;
        MatrixItem[] choice = ChoiceOf(rank);
        // If the player owns all items, pieces can still be chosen, because they are paid for.
        bool isAnyLeft = choice.Any(static item => !item.IsOwned);
        foreach (MatrixItem item in choice)
            cells.Add(
                ChoiceCell.Add(
                    items,
                    Rewards.Icon(item.Reward),
                    $"{item.Collected}/{item.Needed}",
                    isAnyLeft && item.IsOwned,
                    () => Select(item, Array.IndexOf(choice, item))
                )
            );
    }

    void Select(MatrixItem item, int index)
    {
        SoundManager.PlayClick();
        selected = item;
        int pieces = OwedGoods.Next(OwedNames[rank]);
        int spare = pieces - MatrixPieces.MissingOf(item, pieces);
        string name = ItemInfo.Of(item.Reward).Name;
        txtName.Value = spare > 0 ? name + "\n" + Localize("shop_ask_spare", spare) : name;
        btnOk.Interactable = true;
        for (int i = 0; i < cells.Count; i++)
            cells[i].select.SetActive(i == index);
    }

    void ClickOK()
    {
        SoundManager.PlayClick();
        if (!IsShowed || selected == null || OwedGoods.Take(OwedNames[rank]) is not var (transaction, pieces))
            return;
        RewardList rewards = new(transaction);
        MatrixPieces.Add(selected, pieces, rewards);
        MGEncryptedData.Save(false);
        Hide(() => UIRewardAll.instance.Show(rewards));
    }
}
