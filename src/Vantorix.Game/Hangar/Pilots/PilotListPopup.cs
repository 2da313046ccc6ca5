namespace Vantorix.Game;

/// <summary>The list of all pilots.</summary>
public sealed class PilotListPopup : SingletonPopup<PilotListPopup>
{
    public Transform CardParent = null!;
    public Text OwnedCountText = null!;
    public Text RechargeCountText = null!;

    readonly List<PilotCard> cards = [];

    /// <summary>Opens the list. On the first visit, the player receives the first pilot.</summary>
    public static void Open()
    {
        Instance.Show();
        if (PilotManager.GrantFirstPilot() is { } reward)
            RewardPopup.Instance.Show(reward);
    }

    protected override void Start()
    {
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot++)
        {
            PilotManager.RegenerateEnergy(pilot);
            cards.Add(PilotCard.Create(pilot, CardParent, static pilot => PilotDetailsPopup.Instance.Show(pilot)));
        }
        // Move the player's own pilots to the front. Start with the last one, so that they keep their order.
        foreach (PilotCard card in cards.Where(static card => PilotManager.IsOwned(card.PilotId)).Reverse())
            card.Transform.SiblingIndex = 0;
        // The cards show which pilots have a seat in the ship, and the player can change that in a popup above this
        // one.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    public void Refresh()
    {
        cards.ForEach(static card => card.Refresh());
        OwnedCountText.Value = $"{Localize("item_owned")}: {PilotManager.CountOwned()}/{GameNumbers.PilotCount}";
        RechargeCountText.Value = "x" + PilotManager.GetRechargeCount();
    }

    public void ClickGetRecharges()
    {
        SoundManager.PlayClick();
        PilotRechargePopup.Instance.Show();
    }

    public void ClickSquad()
    {
        SoundManager.PlayClick();
        PilotSquadPopup.Instance.Show();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
