namespace Vantorix.Game;

/// <summary>
/// Lets the player choose the item whose pieces a bought pack contains. Until then the pieces are stored as owed, and
/// if the popup is closed, it opens again when the game starts.
/// </summary>
public sealed class ChooseMatrixItemPopup : SingletonPopup<ChooseMatrixItemPopup>
{
    static readonly Dictionary<MatrixRank, string> OwedNames = new()
    {
        [MatrixRank.RANK_B] = "CHOICE_B",
        [MatrixRank.RANK_A] = "CHOICE_A",
        [MatrixRank.RANK_S] = "CHOICE_S",
        [MatrixRank.EXPERT_ITEM] = "CHOICE_EXPERT",
    };

    public Transform ItemContainer = null!;
    public Button OkButton = null!;
    public Button CloseButton = null!;
    public Text NameText = null!;

    readonly List<ChoiceCell> cells = [];
    MatrixRank rank;
    MatrixItem? selectedItem;

    /// <summary>Returns the items that the player can choose from.</summary>
    internal static MatrixItem[] ChoosableItems(MatrixRank rank) =>
        [.. MatrixItem.OfRank(rank).Where(static item => item.IsInPieces)];

    public static void OfferChoice(MatrixRank rank, int pieces, string transaction)
    {
        OwedGoods.Add(new PackItem(OwedNames[rank], pieces), transaction);
        ChooseMatrixItemPopup popup = Instance;
        if (popup.IsShown)
            return;
        popup.rank = rank;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.OnClick.SetOnlyListener(Hide);
        OkButton.OnClick.SetOnlyListener(ConfirmChoice);
        OkButton.Interactable = false;
        MatrixItem[] choice = ChoosableItems(rank);
        // If the player owns all items, pieces can still be chosen, because they are paid for.
        bool isAnyLeft = choice.Any(static item => !item.IsOwned);
        foreach (MatrixItem item in choice)
            cells.Add(
                ChoiceCell.Add(
                    ItemContainer,
                    Rewards.Icon(item.Reward),
                    $"{item.CollectedPieces}/{item.NeededPieces}",
                    isAnyLeft && item.IsOwned,
                    () => Select(item, Array.IndexOf(choice, item))
                )
            );
    }

    void Select(MatrixItem item, int index)
    {
        SoundManager.PlayClick();
        selectedItem = item;
        int pieces = OwedGoods.NextAmount(OwedNames[rank]);
        int spare = pieces - MatrixPieces.NeededPieces(item, pieces);
        string name = ItemInfo.Of(item.Reward).Name;
        NameText.Value = spare > 0 ? name + "\n" + Localize("shop_ask_spare", spare) : name;
        OkButton.Interactable = true;
        for (int i = 0; i < cells.Count; i++)
            cells[i].SelectionFrame.SetActive(i == index);
    }

    void ConfirmChoice()
    {
        SoundManager.PlayClick();
        if (!IsShown || selectedItem == null || OwedGoods.Take(OwedNames[rank]) is not var (transaction, pieces))
            return;
        RewardList rewards = new(transaction);
        MatrixPieces.GrantPieces(selectedItem, pieces, rewards);
        SaveData.Save(false);
        Hide(() => RewardPopup.Instance.Show(rewards));
    }
}
