namespace Vantorix.Game;

/// <summary>
/// Opens a scene as a player who can afford a lot: --scene RichHangar for the hangar, RichCrew for pilots, RichFleet
/// for merged ships and skins, RichTalents for talents.
/// </summary>
static class RichHangar
{
    const int Level = 22;
    const int Stones = 400;

    public static void Register()
    {
        Scenes.Register("RichHangar", static () => EnterRich("Upgrade"));
        Scenes.Register("RichCrew", EnterCrew);
        Scenes.Register("RichFleet", EnterFleet);
        Scenes.Register(
            "RichTalents",
            static () =>
            {
                ProtectedData.Set(SaveKeys.CampaignLevel, 60);
                SaveData.SetInt(SaveKeys.TechPoints, 30);
                Inventory.AddBattleExperience(1, 1500);
                MatrixStock.AddPieces((int)MatrixRank.RANK_S, 6, 12);
                EnterRich("Card");
            }
        );
    }

    static void EnterCrew()
    {
        PilotManager.GrantFirstPilot();
        for (int pilot = 1; pilot <= GameNumbers.PilotCount; pilot += 2)
        {
            PilotManager.SetOwnedState(pilot, 1, PilotSource.Force, null);
            PilotManager.AddExperience(pilot, 90 * pilot, null);
        }
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilotSeatUnlock(1, 1);
        PilotManager.SetCoPilot(1, 21);
        TypicalPlayers.SetUpPlayer(20);
        EnterRich("Home");
    }

    /// <summary>Unlocks the first merged ship with its two parts, and some skins and items.</summary>
    static void EnterFleet()
    {
        TypicalPlayers.SetUpPlayer(60);
        foreach (int merged in new[] { 11, 13 })
            ProtectedData.Set(ShipUpgradeCard.OwnedKey(merged), 1);
        foreach (int part in new[] { 3, 7 })
            PlayerHangar.SetEvolveStage(part, 2);
        for (int skin = 1; skin <= GameNumbers.SkinsPerShip; skin++)
        {
            if (skin is not (3 or 4))
                ProtectedData.Set($"{SaveKeys.ShipSkinOwned}3{skin}", 1);
        }
        foreach (string kind in new[] { SaveKeys.ThunderBombs, SaveKeys.IceShields })
            ProtectedData.Set(kind, 1);
        Rewards.Grant(RewardType.ITEM_MISSILE, 5, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.ITEM_SHIELD, 5, TransactionSource.Cheat, null);
        GoldenShipStock.SetShipLevel(2, 3, GoldenShipKind.GOLDEN);
        PlayerHangar.SetTwinPowerOwned(3, 1);
        PlayerHangar.SetDroneSkinOwned(1, 1, 1, default, null);
        PlayerHangar.SetWingOwned(4, 1);
        GameSession.ShipToShowInHangar = 3;
        EnterRich("Upgrade");
    }

    static void EnterRich(string scene)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(Level, ProtectedData.Get(SaveKeys.CampaignLevel)));
        (RewardType Id, int Amount)[] gifts =
        [
            (RewardType.GOLD, 500000),
            (RewardType.CRYSTAL, 1500),
            (RewardType.PIECE, 120),
            (RewardType.OVERLOAD_BALL, 40),
            (RewardType.TICKET_MINISHIP, 60),
        ];
        foreach ((RewardType id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        GoldenShipStock.AddChests(24, TransactionSource.Cheat, null, GoldenShipKind.GOLDEN);
        GoldenShipStock.AddKeys(30, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeyPieces(25, TransactionSource.Cheat, null);
        PlayerHangar.SetCostumeOwned(1, 3, 1);
        for (int kind = 1; kind <= 10; kind++)
            StoneStock.Add(kind, Stones, null, TransactionSource.Cheat);
        Scenes.Load(scene);
    }
}
