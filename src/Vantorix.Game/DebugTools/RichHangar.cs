namespace Vantorix.Game;

/// <summary>
/// Opens a scene as a player who can afford a lot: --scene RichHangar for the hangar, RichCrew for pilots, RichFleet
/// for merged ships and skins, RichTalents for talents.
/// </summary>
static class RichHangar
{
    const int MinLevel = 22;
    const int StoneKinds = 10;

    /// <summary>Value of everything that the player has unlocked.</summary>
    const int Owned = 1;

    public static void Register()
    {
        Scenes.Register("RichHangar", static () => EnterRich("Upgrade"));
        Scenes.Register("RichCrew", EnterCrew);
        Scenes.Register("RichFleet", EnterFleet);
        Scenes.Register("RichTalents", EnterTalents);
    }

    /// <summary>Shows the talents to a player who can afford many of them.</summary>
    static void EnterTalents()
    {
        const int Item = 6;
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        SaveData.SetInt(SaveKeys.TechPoints, 30);
        Inventory.AddBattleExperience(1, 1500);
        MatrixStock.AddPieces((int)MatrixRank.S, Item, 12);
        EnterRich("Card");
    }

    /// <summary>Gives the player every second pilot, a captain and a co-pilot.</summary>
    static void EnterCrew()
    {
        const int FirstSeat = 1;
        PilotManager.GrantFirstPilot();
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot += 2)
        {
            PilotManager.SetOwnedState(pilot, Owned, PilotSource.Force, null);
            PilotManager.AddExperience(pilot, 90 * pilot, null);
        }
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilotSeatUnlocked(FirstSeat, true);
        PilotManager.SetCoPilot(FirstSeat, 21);
        TypicalPlayers.SetUpPlayer(20);
        EnterRich("Home");
    }

    /// <summary>
    /// Unlocks two merged ships, evolves the two ships that form the first of them, and gives one of these two most
    /// skins and extras.
    /// </summary>
    static void EnterFleet()
    {
        const int ShownShip = 3;
        const int OtherPart = 7;
        TypicalPlayers.SetUpPlayer(60);
        foreach (int merged in new[] { Ships.FirstMergedShip, 13 })
            ProtectedData.Set(ShipUpgradeCard.GetOwnedKey(merged), Owned);
        foreach (int part in new[] { ShownShip, OtherPart })
            PlayerHangar.SetEvolveStage(part, 2);
        for (int skin = 1; skin <= GameNumbers.SkinsPerShip; skin++)
        {
            if (skin is not (3 or 4))
                ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{ShownShip}{skin}", Owned);
        }
        ProtectedData.Set(SaveKeys.ThunderBombs, 1);
        ProtectedData.Set(SaveKeys.IceShields, 1);
        Rewards.Grant(RewardType.BombBooster, 5, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Shield, 5, TransactionSource.Cheat, null);
        GoldenShipStock.SetShipLevel(ShownShip, 3);
        PlayerHangar.SetTwinPowerOwned(ShownShip, true);
        PlayerHangar.SetDroneSkinOwned(1, 1, Owned, default, null);
        PlayerHangar.SetWingOwned(4, true);
        NextScreen.ShipInHangar = ShownShip;
        EnterRich("Upgrade");
    }

    /// <summary>Gives the player plenty of everything that the hangar sells for, and opens the scene.</summary>
    static void EnterRich(string scene)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(MinLevel, ProtectedData.Get(SaveKeys.CampaignLevel)));
        (RewardType Id, int Amount)[] gifts =
        [
            (RewardType.Gold, 500000),
            (RewardType.Crystal, 1500),
            (RewardType.ShipPiece, 120),
            (RewardType.OverloadOrb, 40),
            (RewardType.DroneTicket, 60),
        ];
        foreach ((RewardType id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        GoldenShipStock.AddChests(24, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(30, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeyPieces(25, TransactionSource.Cheat, null);
        PlayerHangar.SetCostumeOwned(1, 3, true);
        for (int kind = 1; kind <= StoneKinds; kind++)
            StoneStock.Add(kind, 400, null, TransactionSource.Cheat);
        Scenes.Load(scene);
    }
}
