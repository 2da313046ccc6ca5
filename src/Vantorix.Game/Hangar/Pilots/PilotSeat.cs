namespace Vantorix.Game;

/// <summary>A seat on the squad page, with its pilot.</summary>
public sealed class PilotSeat : Component
{
    public Button button = null!;
    public Button btnDetail = null!;
    public Image imgPilot = null!;
    public Image barEnergy = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtEnergy = null!;
    public Text txtCost = null!;
    public GameObject selected = null!;
    public GameObject padlock = null!;
    public GameObject battery = null!;
    public GameObject empty = null!;

    public void Show(int pilot, bool isOpen, bool isChosen, int energyPerBattle)
    {
        selected.SetActive(isChosen);
        padlock.SetActive(!isOpen);
        PlainPrice.Show(txtCost, TypeRewardAll.CRYSTAL, isOpen ? 0 : UIPilotSquad.costUnlockCoPilot);
        empty.SetActive(isOpen && pilot == 0);
        imgPilot.GameObject.SetActive(pilot > 0);
        btnDetail.GameObject.SetActive(pilot > 0);
        battery.SetActive(pilot > 0);
        txtName.Value = pilot > 0 ? PilotBook.Of(pilot).Name : "";
        txtLevel.Value = pilot > 0 ? Localize("grade_with_value", PilotManager.GetPilotLevel(pilot)) : "";
        if (pilot == 0)
            return;
        imgPilot.Sprite = PilotBook.Portrait(pilot);
        int energy = PilotManager.GetPilotEnergy(pilot);
        int maxEnergy = PilotManager.MaxEnergy;
        barEnergy.Fill = (float)energy / maxEnergy;
        txtEnergy.Value = $"{energy}/{maxEnergy}";
        txtEnergy.Color = energy < energyPerBattle ? PriceTag.UnaffordableColor : Color.White;
    }
}
