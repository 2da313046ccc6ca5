namespace Vantorix.Game;

/// <summary>
/// Opens a scene as a player who can afford a lot: --scene RichHangar for the hangar, RichPilots for pilots, RichFleet
/// for merged ships and skins, RichTalents for talents.
/// </summary>
static class RichHangar
{
    const int MinLevel = 22;

    /// <summary>What the save contains for a ship or a skin that belongs to the player.</summary>
    const int Owned = 1;

    public static void Register()
    {
        Scenes.Register("RichHangar", static () => EnterRich("Hangar"));
        Scenes.Register("RichPilots", EnterCrew);
        Scenes.Register("RichFleet", EnterFleet);
        Scenes.Register("RichTalents", EnterTalents);
    }

    /// <summary>Shows the talents to a player who can afford many of them.</summary>
    static void EnterTalents()
    {
        const int TalentItem = 6;
        const int Pieces = 12;
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        SaveData.SetInt(SaveKeys.TechCores, 30);
        Inventory.AddBattleExperience(1, 1500);
        MatrixStock.AddPieces((int)MatrixRank.S, TalentItem, Pieces);
        EnterRich("Talent");
    }

    /// <summary>Gives the player every second pilot, a captain and a co-pilot.</summary>
    static void EnterCrew()
    {
        const int Captain = 1;
        const int CoPilot = 21;
        const int FirstSeat = 1;
        PilotManager.GrantFirstPilot();
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot += 2)
        {
            PilotManager.SetOwned(pilot, true, PilotSource.Force, null);
            PilotManager.AddExperience(pilot, 90 * pilot, null);
        }
        PilotManager.SetCaptain(Captain);
        PilotManager.SetCoPilotSeatUnlocked(FirstSeat, true);
        PilotManager.SetCoPilot(FirstSeat, CoPilot);
        TypicalPlayers.SetUpPlayer(20);
        EnterRich("Home");
    }

    /// <summary>
    /// Unlocks two merged ships, and evolves the two ships that form the first of them. One of these two also gets most
    /// skins and extras, and is the ship that the hangar shows.
    /// </summary>
    static void EnterFleet()
    {
        const int ShownShip = 3;
        const int OtherPart = 7;
        const int OtherMergedShip = 13;
        const int EvolveStage = 2;
        const int GoldenShipLevel = 3;
        const int Drone = 1;
        const int DroneSkin = 1;
        const int Wings = 4;
        TypicalPlayers.SetUpPlayer(60);
        foreach (int merged in new[] { Ships.FirstMergedShip, OtherMergedShip })
            ProtectedData.Set(Ships.GetOwnedKey(merged), Owned);
        foreach (int part in new[] { ShownShip, OtherPart })
            PlayerHangar.SetEvolveStage(part, EvolveStage);
        // Two skins stay locked, so that the hangar shows both kinds.
        int[] ownedSkins = [.. Enumerable.Range(1, GameNumbers.SkinsPerShip).Except([3, 4])];
        foreach (int skin in ownedSkins)
            ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{ShownShip}{skin}", Owned);
        ProtectedData.Set(SaveKeys.ThunderBombs, 1);
        ProtectedData.Set(SaveKeys.IceShields, 1);
        Rewards.Grant(RewardType.BombBooster, 5, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Shield, 5, TransactionSource.Cheat, null);
        GoldenShipStock.SetShipLevel(ShownShip, GoldenShipLevel);
        PlayerHangar.SetTwinPowerOwned(ShownShip, true);
        PlayerHangar.UnlockDroneSkin(Drone, DroneSkin, DroneUnlockType.None, null);
        PlayerHangar.SetWingOwned(Wings, true);
        NextScreen.ShipInHangar = ShownShip;
        EnterRich("Hangar");
    }

    /// <summary>Gives the player plenty of everything that the hangar sells for, and opens the scene.</summary>
    static void EnterRich(string scene)
    {
        const int ShipWithCostume = 1;
        const int Costume = 3;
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
        PlayerHangar.SetCostumeOwned(ShipWithCostume, Costume, true);
        for (int kind = 1; kind <= StoneStock.KindCount; kind++)
            StoneStock.Add(kind, 400, null, TransactionSource.Cheat);
        Scenes.Load(scene);
    }
}
