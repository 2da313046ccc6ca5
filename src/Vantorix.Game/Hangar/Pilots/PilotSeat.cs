namespace Vantorix.Game;

/// <summary>A seat on the squad page, with its pilot.</summary>
public sealed class PilotSeat : Component
{
    public Button button = null!, btnDetail = null!;
    public Image imgPilot = null!, barEnergy = null!;
    public Text txtName = null!, txtLevel = null!, txtEnergy = null!, txtCost = null!;
    public GameObject selected = null!, padlock = null!, battery = null!, empty = null!;

    public void Show(int pilot, bool isOpen, bool isChosen, int energyOfABattle)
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
        int energy = PilotManager.GetPilotEnergy(pilot), most = PilotManager.MaxEnergy;
        barEnergy.Fill = (float)energy / most;
        txtEnergy.Value = $"{energy}/{most}";
        txtEnergy.Color = energy < energyOfABattle ? PriceTag.Missing : Color.White;
    }
}
