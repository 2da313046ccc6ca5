namespace Vantorix.Tests;

/// <summary>What players do in the hangar, and what they pay with.</summary>
static class TestHangar
{
    public static void Own(params ReadOnlySpan<int> ships)
    {
        foreach (int ship in ships)
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
    }

    public static void OwnPilots(params ReadOnlySpan<int> pilots)
    {
        foreach (int pilot in pilots)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
    }

    /// <summary>Gives the player exactly this, and nothing else that upgrades cost.</summary>
    public static void SetFunds(Price funds)
    {
        ProtectedData.Set(SaveKeys.Gold, funds.Gold);
        ProtectedData.Set(SaveKeys.Crystals, funds.Crystals);
        ProtectedData.Set(SaveKeys.ShipPieces, funds.Pieces);
        ProtectedData.Set(SaveKeys.BossRushOrbs, funds.Orbs);
        ProtectedData.Set(SaveKeys.DroneTickets, funds.Tickets);
        for (int kind = 1; kind <= StoneStock.KindCount; kind++)
            ProtectedData.Set(SaveKeys.EvolveStones + kind, kind == funds.StoneKind ? funds.Stones : 0);
    }

    /// <summary>Returns what the player has left, with the evolve stones of one kind.</summary>
    public static Price GetFunds(int stoneKind = 0) =>
        new(
            ProtectedData.Get(SaveKeys.Gold),
            ProtectedData.Get(SaveKeys.Crystals),
            ItemStock.GetShipPieces(),
            BossRushState.GetOrbs(),
            stoneKind == 0 ? 0 : StoneStock.GetCount(stoneKind),
            stoneKind,
            ItemStock.GetDroneTickets()
        );

    public static HangarScreen Open(int ship)
    {
        Scenes.Load("Hangar");
        GameTest.Run(0.2f);
        HangarScreen hangar = HangarScreen.Instance!;
        hangar.ClickShip(ship);
        GameTest.Run(0.1f);
        return hangar;
    }

    public static SkinsPage OpenSkins(int ship, int skin)
    {
        HangarDetailsPanel panel = Open(ship).DetailsPanel;
        panel.ShowTab(HangarDetailsPanel.SkinTab);
        panel.SkinsPage.PreviewSkin(skin);
        return panel.SkinsPage;
    }

    public static HangarDronePanel OpenDrones()
    {
        HangarDetailsPanel panel = Open(1).DetailsPanel;
        panel.ShowTab(HangarDetailsPanel.DroneTab);
        return panel.DronesPage;
    }

    /// <summary>Answers the open question with yes.</summary>
    public static void Confirm()
    {
        GameTest.Run(0.5f);
        ConfirmPopup.Instance.YesButton.Click();
        GameTest.Run(0.5f);
    }

    /// <summary>Clicks twice, faster than anything can react.</summary>
    public static void DoubleClick(Button button)
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        Vector2 place = button.GetTapPoint();
        hand.Click(place);
        hand.Click(place);
        hand.RunSteps();
        GameTest.Run(1);
    }

    /// <summary>
    /// Taps six times in quick succession and, after a pause, once more. Returns the gold and crystals left after each
    /// series.
    /// </summary>
    public static (int Gold, int Crystals)[] TapRapidlyThenOnce(Vector2 place)
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        return
        [
            .. new[] { 6, 1 }.Select(taps =>
            {
                hand.Tap(place, taps);
                GameTest.Run(1);
                return (ProtectedData.Get(SaveKeys.Gold), ProtectedData.Get(SaveKeys.Crystals));
            }),
        ];
    }
}
