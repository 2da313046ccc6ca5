namespace Vantorix.Game;

/// <summary>The list of all pilots.</summary>
public sealed class UIPilotForce : SingletonPopup<UIPilotForce>
{
    public Transform list = null!;
    public Text txtOwned = null!;
    public Text txtItemRecharge = null!;

    readonly List<UIPilotItem> cards = [];

    /// <summary>Opens the list. On the first visit, the player receives the first pilot.</summary>
    public static void Open()
    {
        Instance.Show();
        if (PilotManager.GrantFirstPilot() is { } reward)
            UIRewardAll.instance.Show(reward);
    }

    protected override void Start()
    {
        for (int pilot = 1; pilot <= GameNumbers.MAX_PILOT; pilot++)
        {
            PilotManager.UpdatePilotEnergy(pilot);
            cards.Add(UIPilotItem.Create(pilot, list, static pilot => UIPilotInfo.Instance.Show(pilot)));
        }
        // Show the player's own pilots first.
        foreach (
            UIPilotItem card in cards.Where(static card => PilotManager.GetPilotUnlock(card.idPilot) == 1).Reverse()
        )
            card.Transform.SiblingIndex = 0;
        // The player can change the seats in a popup above this one.
        GameObject.Add<RefreshWhenUncovered>().Look = Refresh;
        Refresh();
    }

    public void Refresh()
    {
        cards.ForEach(static card => card.SetInfo());
        txtOwned.Value = $"{Localize("txt_owned")}: {PilotManager.GetTotalPilotOwned()}/{GameNumbers.MAX_PILOT}";
        txtItemRecharge.Value = "x" + PilotManager.GetItemRecharge();
    }

    /// <summary>Refreshes the open pilot popups after another one has changed something.</summary>
    public static void RefreshAll()
    {
        if (hasInstance)
            Instance.Refresh();
        if (UIPilotSquad.hasInstance)
            UIPilotSquad.Instance.SetInfo();
    }

    public void ClickBuyEnergy() => Click(static () => UIPilotBuyEnergy.Instance.Show());

    public void ClickSquad() => Click(static () => UIPilotSquad.Instance.Show());

    public void ClickClose() => Click(Hide);

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }
}
