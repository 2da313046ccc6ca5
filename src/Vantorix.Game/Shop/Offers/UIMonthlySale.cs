namespace Vantorix.Game;

/// <summary>The packs of the month, and the pilot that comes with the last of them.</summary>
public sealed class UIMonthlySale : SingletonPopup<UIMonthlySale>
{
    public CardShelf shelf = null!;
    public Text txtTime = null!;
    public Image imgPilot = null!;
    public Button btnPilot = null!, btnClose = null!;

    bool wasRunning;

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnPilot.OnClick.Set(() =>
        {
            // Whoever has bought him and closed the choice finds it here again.
            if (MonthlySale.IsPilotLeft || OwedGoods.Next(UISelectPilotIAP.Owed) > 0)
                UISelectPilotIAP.Choose(() =>
                {
                    ShowPilot();
                    shelf.Fill();
                });
        });
        wasRunning = MonthlySale.IsRunning;
        shelf.Show(static () => MonthlySale.Packs);
        ShowPilot();
    }

    void ShowPilot()
    {
        if (!this.IsAlive())
            return;
        int pilot = MonthlySale.IsPilotLeft ? UISelectPilotIAP.Chosen : ItemManager.GetPilotMonthly();
        imgPilot.Sprite = Sprite.Load(pilot > 0 ? $"pilots/pilot-{pilot:D2}" : "icons/random-pilot");
    }

    protected override void Update()
    {
        txtTime.Value = UIOffer.TimeText(MonthlySale.Ends - TrustedTime.Instance.Now);
        if (wasRunning && !MonthlySale.IsRunning && IsShowed && !UIStoreCard.hasInstance)
            Hide();
    }
}
