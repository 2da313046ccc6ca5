namespace Vantorix.Game;

/// <summary>
/// Lets the player choose an item of the matrix, because some packs contain pieces of any item of a rank. Until then,
/// the pieces are stored as owed. If the player closes the popup without choosing, it opens again when the game starts.
/// </summary>
public sealed class ChooseMatrixItemPopup : SingletonPopup<ChooseMatrixItemPopup>
{
    /// <summary>Names of the choices in <see cref="OwedGoods"/>.</summary>
    static readonly Dictionary<MatrixRank, string> OwedNames = new()
    {
        [MatrixRank.B] = "CHOICE_B",
        [MatrixRank.A] = "CHOICE_A",
        [MatrixRank.S] = "CHOICE_S",
        [MatrixRank.ExpertItem] = "CHOICE_EXPERT",
    };

    public Transform ItemContainer = null!;
    public Button OkButton = null!;
    public Button CloseButton = null!;
    public Text NameText = null!;

    readonly List<ChoiceCell> cells = [];
    MatrixRank rank;
    MatrixItem? selectedItem;

    internal static MatrixItem[] GetChoosableItems(MatrixRank rank) =>
        [.. MatrixItem.GetItems(rank).Where(static item => item.IsInPieces)];

    public static void OfferChoice(MatrixRank rank, int pieces, string transaction)
    {
        OwedGoods.Add(new PackItem(OwedNames[rank], pieces), transaction);
        ChooseMatrixItemPopup popup = Instance;
        // One choice at a time. The next one is offered when the game starts again.
        if (popup.IsShown)
            return;
        popup.rank = rank;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        OkButton.Clicked.SetOnlyListener(ConfirmChoice);
        OkButton.Interactable = false;
        MatrixItem[] items = GetChoosableItems(rank);
        // A player who owns all items can choose any of them, because the pieces are paid for.
        bool ownsAll = items.All(static item => item.IsFullyUnlocked);
        foreach (MatrixItem item in items)
            cells.Add(
                ChoiceCell.Add(
                    ItemContainer,
                    Rewards.FindIcon(item.Reward),
                    $"{item.CollectedPieces}/{item.PiecesForNextUnlock}",
                    canChoose: !item.IsFullyUnlocked || ownsAll,
                    () => Select(item, Array.IndexOf(items, item))
                )
            );
    }

    void Select(MatrixItem item, int index)
    {
        SoundManager.PlayClick();
        selectedItem = item;
        int pieces = OwedGoods.GetNextAmount(OwedNames[rank]);
        // The player may get more pieces than the item needs.
        int sparePieces = pieces - MatrixPieces.GetNeededPieces(item, pieces);
        string name = ItemInfo.Of(item.Reward).Name;
        NameText.Value = sparePieces > 0 ? name + "\n" + Localize("shop_ask_spare", sparePieces) : name;
        OkButton.Interactable = true;
        for (int i = 0; i < cells.Count; i++)
            cells[i].SelectionFrame.SetActive(i == index);
    }

    void ConfirmChoice()
    {
        SoundManager.PlayClick();
        if (!IsShown || selectedItem == null)
            return;
        if (OwedGoods.Take(OwedNames[rank]) is not var (transaction, pieces))
            return;
        RewardList rewards = new(transaction);
        MatrixPieces.GrantPieces(selectedItem, pieces, rewards);
        SaveData.Save();
        RewardPopup.Instance.ShowAfterClosing(this, rewards);
    }
}
