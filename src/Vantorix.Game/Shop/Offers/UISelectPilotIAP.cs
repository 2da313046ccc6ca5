namespace Vantorix.Game;

/// <summary>
/// Lets the player choose a pilot: in advance for this month's pack, or for a pack that was bought already. In the
/// second case the pilot is stored as owed until it is chosen.
/// </summary>
public sealed class UISelectPilotIAP : SingletonPopup<UISelectPilotIAP>
{
    /// <summary>Name of the choice in <see cref="OwedGoods"/>.</summary>
    public const string OwedName = "PILOT_CHOICE";

    const int FoodAmount = 20;

    public Transform pilots = null!;
    public Button btnDone = null!;
    public Button btnClose = null!;
    public Text txtName = null!;
    public Text txtSkills = null!;

    readonly List<ChoiceCell> choices = [];
    Action? onChosen;
    int selected;

    /// <summary>The pilots that the player does not own.</summary>
    public static IEnumerable<int> MissingPilots =>
        Enumerable.Range(1, GameNumbers.MAX_PILOT).Where(static pilot => PilotManager.GetPilotUnlock(pilot) != 1);

    public static void Choose(Action chosen)
    {
        UISelectPilotIAP popup = Instance;
        popup.onChosen = chosen;
        popup.ShowOnTop();
    }

    /// <summary>The pilot chosen in advance; 0 if there is none or the player owns it.</summary>
    internal static int ChosenPilot
    {
        get
        {
            int pilot = ItemManager.GetPilotMonthly();
            return MissingPilots.Contains(pilot) ? pilot : 0;
        }
    }

    /// <summary>The reward that represents the pilot until it is granted.</summary>
    public static TypeRewardAll DisplayedReward
    {
        get
        {
            if (ChosenPilot > 0)
                return PilotManager.GetTypeRewardPilot(ChosenPilot);
            return MissingPilots.Any() ? TypeRewardAll.RANDOM_PILOT : TypeRewardAll.PILOT_ITEM_RECHARGE;
        }
    }

    public static int Amount => MissingPilots.Any() ? 1 : FoodAmount;

    public static ItemInfo Info =>
        DisplayedReward == TypeRewardAll.RANDOM_PILOT
            ? new(Localize("item_RANDOM_PILOT"), "", Localize("pilot_choose"))
            : ItemInfo.Of(DisplayedReward);

    /// <summary>
    /// Grants the pilot chosen in advance, or else lets the player choose. A player who owns all pilots gets food for
    /// them.
    /// </summary>
    public static void GrantPilot(RewardList rewards)
    {
        if (DisplayedReward != TypeRewardAll.RANDOM_PILOT)
            rewards.Grant(DisplayedReward, Amount, TransactionSource.IAP);
        else
        {
            OwedGoods.Add(new PackItem(OwedName, 1), rewards.BindingToken);
            Choose(static () => { });
        }
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnDone.OnClick.Set(Done);
        btnDone.Interactable = false;
        for (int i = 1; i <= GameNumbers.MAX_PILOT; i++)
        {
            int pilot = i;
            choices.Add(
                ChoiceCell.Add(
                    pilots,
                    PilotBook.Portrait(pilot),
                    "",
                    PilotManager.GetPilotUnlock(pilot) == 1,
                    () => Select(pilot)
                )
            );
        }
    }

    void Select(int pilot)
    {
        SoundManager.PlayClick();
        selected = pilot;
        btnDone.Interactable = true;
        txtName.Value = PilotBook.Of(pilot).Name;
        txtSkills.Value = string.Join(
            "\n",
            PilotBook.Of(pilot).Skills.Select(static skill => PilotBook.SkillText(skill, 1))
        );
        for (int i = 0; i < choices.Count; i++)
            choices[i].select.SetActive(i + 1 == pilot);
    }

    void Done()
    {
        SoundManager.PlayClick();
        if (!IsShowed || selected == 0)
            return;
        ItemManager.SetPilotMonthly(selected);
        if (OwedGoods.Take(OwedName) is var (transaction, _))
            UIRewardAll.instance.Show(
                new RewardList(transaction).Grant(PilotManager.GetTypeRewardPilot(selected), 1, TransactionSource.IAP)
            );
        Hide(onChosen);
    }
}
