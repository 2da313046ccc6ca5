namespace Vantorix.Game;

/// <summary>
/// Lets the player choose a pilot: in advance for this month's pack, or for a pack that was bought already. In the
/// second case the pilot is stored as owed until it is chosen.
/// </summary>
public sealed class ChoosePilotPopup : SingletonPopup<ChoosePilotPopup>
{
    /// <summary>Name of the choice in <see cref="OwedGoods"/>.</summary>
    public const string OwedName = "PILOT_CHOICE";

    /// <summary>How many pilot recharges replace the pilot for players who own all pilots.</summary>
    const int RechargesInsteadOfPilot = 20;

    public Transform PilotContainer = null!;
    public Button DoneButton = null!;
    public Button CloseButton = null!;
    public Text NameText = null!;
    public Text SkillsText = null!;

    readonly List<ChoiceCell> cells = [];
    Action? onChosen;
    int selectedPilot;

    /// <summary>The pilots that the player does not own.</summary>
    public static IEnumerable<int> MissingPilots =>
        Enumerable.Range(1, GameNumbers.PilotCount).Where(static pilot => !PilotManager.IsOwned(pilot));

    public static void AskForPilot(Action onPilotChosen)
    {
        ChoosePilotPopup popup = Instance;
        popup.onChosen = onPilotChosen;
        popup.ShowOnTop();
    }

    /// <summary>The pilot chosen in advance; 0 if there is none or the player owns it.</summary>
    internal static int ChosenPilot
    {
        get
        {
            int pilot = OfferCounters.GetChosenPilot();
            return MissingPilots.Contains(pilot) ? pilot : 0;
        }
    }

    /// <summary>The reward that represents the pilot until it is granted.</summary>
    public static RewardType DisplayedReward
    {
        get
        {
            if (ChosenPilot > 0)
                return NumberedRewards.FindPilot(ChosenPilot);
            return MissingPilots.Any() ? RewardType.RandomPilot : RewardType.PilotRecharge;
        }
    }

    public static int RewardAmount => MissingPilots.Any() ? 1 : RechargesInsteadOfPilot;

    public static ItemInfo RewardInfo =>
        DisplayedReward == RewardType.RandomPilot
            ? new(Localize("item_RANDOM_PILOT"), "", Localize("pilot_choose"))
            : ItemInfo.Of(DisplayedReward);

    /// <summary>
    /// Grants the pilot that was chosen in advance, or else lets the player choose one now. A player who owns all
    /// pilots gets pilot recharges.
    /// </summary>
    public static void GrantPilot(RewardList rewards)
    {
        bool mustChoose = DisplayedReward == RewardType.RandomPilot;
        if (!mustChoose)
        {
            rewards.Grant(DisplayedReward, RewardAmount, TransactionSource.IAP);
            return;
        }
        OwedGoods.Add(new PackItem(OwedName, 1), rewards.BindingToken);
        AskForPilot(static () => { });
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        DoneButton.Clicked.SetOnlyListener(ConfirmChoice);
        DoneButton.Interactable = false;
        for (int i = 1; i <= GameNumbers.PilotCount; i++)
        {
            int pilot = i;
            cells.Add(
                ChoiceCell.Add(
                    PilotContainer,
                    PilotBook.LoadPortrait(pilot),
                    "",
                    PilotManager.IsOwned(pilot),
                    () => Select(pilot)
                )
            );
        }
    }

    void Select(int pilot)
    {
        SoundManager.PlayClick();
        selectedPilot = pilot;
        DoneButton.Interactable = true;
        NameText.Value = PilotBook.GetEntry(pilot).Name;
        SkillsText.Value = string.Join(
            "\n",
            PilotBook.GetEntry(pilot).Skills.Select(static skill => PilotBook.DescribeSkill(skill, 1))
        );
        for (int i = 0; i < cells.Count; i++)
            cells[i].SelectionFrame.SetActive(i + 1 == pilot);
    }

    void ConfirmChoice()
    {
        SoundManager.PlayClick();
        if (!IsShown || selectedPilot == 0)
            return;
        OfferCounters.SetChosenPilot(selectedPilot);
        if (OwedGoods.Take(OwedName) is var (transaction, _))
            RewardPopup.Instance.Show(
                new RewardList(transaction).Grant(NumberedRewards.FindPilot(selectedPilot), 1, TransactionSource.IAP)
            );
        Hide(onChosen);
    }
}
