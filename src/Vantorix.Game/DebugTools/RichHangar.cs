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
                DecodeData.Set(SaveKeys.LEVEL, 60);
                MGEncryptedData.SetInt(SaveKeys.TECH_POINTS, 30);
                Inventory.AddExpExpert(1, 1500);
                ItemManager.AddValueItem((int)MatrixRank.RANK_S, 6, 12);
                EnterRich("Card");
            }
        );
    }

    static void EnterCrew()
    {
        PilotManager.GrantFirstPilot();
        for (int pilot = 1; pilot <= GameNumbers.MAX_PILOT; pilot += 2)
        {
            PilotManager.SetPilotUnlock(pilot, 1, PilotSource.Force, null);
            PilotManager.AddPilotEXP(pilot, 90 * pilot, null);
        }
        PilotManager.SetPilotUsing(1);
        PilotManager.SetCoPilotUnlock(1, 1);
        PilotManager.SetCoPilotUsing(1, 21);
        TypicalPlayers.SetUpPlayer(20);
        EnterRich("Home");
    }

    /// <summary>Unlocks the first merged ship with its two parts, and some skins and items.</summary>
    static void EnterFleet()
    {
        TypicalPlayers.SetUpPlayer(60);
        foreach (int merged in new[] { 11, 13 })
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(merged), 1);
        foreach (int part in new[] { 3, 7 })
            ItemManager.SetShipUnlockEvolve(part, 2);
        for (int skin = 1; skin <= GameNumbers.MAX_SKIN_SHIP_NEW; skin++)
        {
            if (skin is not (3 or 4))
                DecodeData.Set($"{SaveKeys.SKIN}3{skin}", 1);
        }
        foreach (string kind in new[] { SaveKeys.ITEM_BOMB_THUNDER, SaveKeys.ITEM_SHIELD_ICE })
            DecodeData.Set(kind, 1);
        Rewards.Grant(TypeRewardAll.ITEM_MISSILE, 5, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.ITEM_SHIELD, 5, TransactionSource.Cheat, null);
        HextechManager.SetRawShipLv(2, 3, TypeHextechShip.GOLDEN);
        ItemManager.SetTwinPower(3, 1);
        ItemManager.SetDroneSkin(1, 1, 1, default, null);
        ItemManager.SetSuperWing(4, 1);
        ItemManager.shipRecommend = 3;
        EnterRich("Upgrade");
    }

    static void EnterRich(string scene)
    {
        DecodeData.Set(SaveKeys.LEVEL, Math.Max(Level, DecodeData.Get(SaveKeys.LEVEL)));
        (TypeRewardAll Id, int Amount)[] gifts =
        [
            (TypeRewardAll.GOLD, 500000),
            (TypeRewardAll.CRYSTAL, 1500),
            (TypeRewardAll.PIECE, 120),
            (TypeRewardAll.OVERLOAD_BALL, 40),
            (TypeRewardAll.TICKET_MINISHIP, 60),
        ];
        foreach ((TypeRewardAll id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        HextechManager.AddHextechChest(24, TransactionSource.Cheat, null, TypeHextechShip.GOLDEN);
        HextechManager.AddHextechKey(30, TransactionSource.Cheat, null);
        HextechManager.AddHextechKeyPiece(25, TransactionSource.Cheat, null);
        ItemManager.SetShipCostume(1, 3, 1);
        for (int kind = 1; kind <= 10; kind++)
            ItemManager.AddEvolveStone(kind, Stones, null, TransactionSource.Cheat);
        Scenes.Load(scene);
    }
}
