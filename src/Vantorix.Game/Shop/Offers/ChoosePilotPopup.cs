namespace Vantorix.Game;

/// <summary>
/// Lets the player choose a pilot: in advance for this month's pack, or for a pack that was bought already. In the
/// second case, the pilot is granted at once. <see cref="PilotChoice"/> has the rules.
/// </summary>
public sealed class ChoosePilotPopup : SingletonPopup<ChoosePilotPopup>
{
    public Transform PilotContainer = null!;
    public Button DoneButton = null!;
    public Button CloseButton = null!;
    public Text NameText = null!;
    public Text SkillsText = null!;

    readonly List<ChoiceCell> cells = [];
    Action? onChosen;
    int selectedPilot;

    public static void AskForPilot(Action onPilotChosen)
    {
        ChoosePilotPopup popup = Instance;
        popup.onChosen = onPilotChosen;
        popup.ShowOnTop();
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
                    canChoose: !PilotManager.IsOwned(pilot),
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
        NameText.Value = PilotBook.GetPilot(pilot).Name;
        SkillsText.Value = string.Join(
            "\n",
            PilotBook.GetPilot(pilot).Skills.Select(static skill => PilotBook.DescribeSkill(skill, 1))
        );
        for (int i = 0; i < cells.Count; i++)
            cells[i].SelectionFrame.SetActive(i + 1 == pilot);
    }

    void ConfirmChoice()
    {
        SoundManager.PlayClick();
        if (!IsShown || selectedPilot == 0)
            return;
        PilotChoice.ChosenPilot = selectedPilot;
        // If the pilot is already paid for, grant it.
        if (OwedGoods.Take(PilotChoice.ItemName) is var (transaction, _))
            RewardPopup.Instance.Show(
                new RewardList(transaction).Grant(NumberedRewards.FindPilot(selectedPilot), 1, TransactionSource.IAP)
            );
        Hide(onChosen);
    }
}
