using System.Text.RegularExpressions;

namespace Vantorix.Game;

public static partial class Rewards
{
    delegate void Change(int amount, TransactionSource source, string? bindingToken);

    /// <summary>How to read and how to change the owned amount of an item.</summary>
    sealed record Good(Func<int> Owned, Change Change, bool IsUnlock = false);

    static readonly Good Nothing = new(static () => 0, static (_, _, _) => { });

    static Good Counted(Func<int> owned, Action<int> add) => new(owned, (amount, _, _) => add(amount));

    static Good EncodedCounter(string key) =>
        Counted(() => DecodeData.Get(key), amount => DecodeData.Set(key, DecodeData.Get(key).AddSaturated(amount)));

    static Good StoredCounter(string key) =>
        Counted(() => MGEncryptedData.GetInt(key), amount => MGEncryptedData.AddInt(key, amount));

    static Good Unlock(Func<int> owned, Action<TransactionSource, string?> unlock) =>
        new(owned, (_, source, token) => unlock(source, token), true);

    static Good Flag(string key) => Unlock(() => DecodeData.Get(key), (_, _) => DecodeData.Set(key, 1));

    static Good Booster(Func<int> owned, Action<int> set, Action<bool> exchange) =>
        Counted(
            () =>
            {
                exchange(true);
                return owned();
            },
            amount =>
            {
                exchange(true);
                set(owned().AddSaturated(amount));
                exchange(false);
            }
        );

    static readonly Good Power = Booster(
        static () => ItemManager.numPower,
        static n => ItemManager.numPower = n,
        ItemManager.UpdateNumPower
    );
    static readonly Good Super = Booster(
        static () => ItemManager.numSuper,
        static n => ItemManager.numSuper = n,
        ItemManager.UpdateNumSuper
    );
    static readonly Good Shield = Booster(
        static () => ItemManager.numShield,
        static n => ItemManager.numShield = n,
        ItemManager.UpdateNumShield
    );
    static readonly Good Life = Booster(
        static () => ItemManager.numLife,
        static n => ItemManager.numLife = n,
        ItemManager.UpdateNumLife
    );
    static readonly Good Bomb = Booster(
        static () => ItemManager.numBoom,
        static n => ItemManager.numBoom = n,
        ItemManager.UpdateNumBoom
    );
    static readonly Good SlowMotion = Booster(
        static () => ItemManager.numSlowMotion,
        static n => ItemManager.numSlowMotion = n,
        ItemManager.UpdateNumSlowMotion
    );

    static Good Chest(TypeChest kind, Action<int, CollectChest, string?, TransactionSource> add) =>
        new(
            () => ItemManager.GetChest(kind),
            (amount, source, token) => add(amount, source.ForChests(), token, source)
        );

    /// <summary>Returns items that do not belong to a numbered family; null for all others.</summary>
    static Good? Single(TypeRewardAll id) =>
        id switch
        {
            TypeRewardAll.NONE => Nothing,
            TypeRewardAll.GOLD => new(
                static () => DecodeData.Get(SaveKeys.GOLD),
                static (amount, source, _) =>
                {
                    if (amount > 0)
                        Wallet.UpdateGold(amount, source.ForGold());
                    else
                        Wallet.UpdateGold(amount, source.ForSpentGold());
                }
            ),
            TypeRewardAll.CRYSTAL => new(
                static () => DecodeData.Get(SaveKeys.CRYSTAl),
                static (amount, source, token) =>
                {
                    if (amount > 0)
                        Wallet.UpdateCrystal(amount, source.ForCrystals(), "", true, token, source);
                    else
                        Wallet.UpdateCrystal(amount, source.ForSpentCrystals(), "", true, token, source);
                }
            ),
            TypeRewardAll.ITEM_POWER => Power,
            TypeRewardAll.ITEM_SUPER => Super,
            TypeRewardAll.ITEM_SHIELD => Shield,
            TypeRewardAll.ITEM_LIFE => Life,
            TypeRewardAll.ITEM_MISSILE or TypeRewardAll.ITEM_BOMB => Bomb,
            TypeRewardAll.ITEM_SLOW => SlowMotion,
            TypeRewardAll.ITEM_BOMB_THUNDER => Flag(SaveKeys.ITEM_BOMB_THUNDER),
            TypeRewardAll.ITEM_SHIELD_ICE => Flag(SaveKeys.ITEM_SHIELD_ICE),
            TypeRewardAll.ITEM_SHIELD_FIRE => Flag(SaveKeys.ITEM_SHIELD_FIRE),
            TypeRewardAll.SHIP_13 => Ship(13),
            TypeRewardAll.SHIP_14 => Ship(14),
            TypeRewardAll.PIECE => new(
                ItemManager.GetPiece,
                static (amount, source, token) => ItemManager.AddPiece(amount, source.ForPieces(), token, source)
            ),
            TypeRewardAll.NORMAL_CHEST => Chest(TypeChest.NormalChest, ItemManager.AddNormalChest),
            TypeRewardAll.EPIC_CHEST => Chest(TypeChest.EpicChest, ItemManager.AddEpicChest),
            TypeRewardAll.MYTHICAL_CHEST => Chest(TypeChest.MythicalChest, ItemManager.AddMythicalChest),
            TypeRewardAll.TICKET_MINISHIP => new(
                ItemManager.GetTicketMiniship,
                static (amount, source, token) => ItemManager.AddTicketMiniship(amount, false, token, source)
            ),
            TypeRewardAll.TICKET_MATRIX => EncodedCounter(SaveKeys.MATRIX_FREE_TURN),
            TypeRewardAll.SPIN => StoredCounter(SpinController.TurnsKey),
            TypeRewardAll.SPIN_EVENT_TICKET => Counted(ItemManager.GetNumSpinEvent, ItemManager.AddNumSpinEvent),
            TypeRewardAll.COIN_EVENT => new(
                ItemManager.GetEventCoin,
                static (amount, source, token) =>
                    ItemManager.AddEventCoin(amount, source.ForEventCoins(), source, token)
            ),
            TypeRewardAll.SUB_EVENT_COIN => Counted(ItemManager.GetSubEventCoin, ItemManager.AddSubEventCoin),
            TypeRewardAll.EVENT_COIN_PVP => Counted(ItemManager.GetEventCoinPVP, ItemManager.AddEventCoinPVP),
            TypeRewardAll.BOSS_MEDAL => Counted(ItemManager.GetBossMedal, ItemManager.AddBossMedal),
            TypeRewardAll.EASTER_EGG => new(
                ItemManager.GetTotalEasterEgg,
                static (amount, source, token) => ItemManager.AddTotalEasterEgg(amount, token, source)
            ),
            TypeRewardAll.CLAN_GOLD => Counted(static () => 0, ClanWallet.AddGold),
            TypeRewardAll.CLAN_POINT => Counted(static () => 0, ClanWallet.AddPoints),
            TypeRewardAll.BOSS_RUSH_COIN => new(
                RushState.GetBossRushCoin,
                static (amount, source, token) => RushState.AddBossRushCoin(amount, token, source)
            ),
            TypeRewardAll.OVERLOAD_BALL => new(
                RushState.GetOverloadBall,
                static (amount, source, token) => RushState.AddOverloadBall(amount, token, source)
            ),
            TypeRewardAll.X_COIN => new(
                static () => UniverseXManager.XCoin,
                static (amount, source, token) => UniverseXManager.AddXCoin(amount, source, token)
            ),
            TypeRewardAll.X_SAPPHIRE => new(
                static () => UniverseXManager.XSapphire,
                static (amount, source, token) => UniverseXManager.AddXSapphire(amount, source, token)
            ),
            TypeRewardAll.X_ENERGY => new(
                static () => UniverseXManager.XEnergy,
                static (amount, source, token) => UniverseXManager.AddXEnergy(amount, source, token)
            ),
            TypeRewardAll.TECH_CORE => Counted(TechManager.GetTechPoint, TechManager.AddCores),
            TypeRewardAll.ENERGY => new(
                ItemManager.GetPVPEnergy,
                static (amount, source, _) => ItemManager.AddPVPEnergy(amount, source.ForEnergy())
            ),
            TypeRewardAll.VIP_POINT => Counted(
                static () => DecodeData.Get(SaveKeys.VIP_POINT),
                ItemManager.AddVipPoints
            ),
            TypeRewardAll.DAILY_QUEST_POINT or TypeRewardAll.WEEKLY_QUEST_POINT => Nothing,
            TypeRewardAll.PILOT_ITEM_RECHARGE => Counted(PilotManager.GetItemRecharge, PilotManager.AddItemRecharge),
            TypeRewardAll.HEXTECH_CHEST => new(
                static () => HextechManager.GetHextechChest(TypeHextechShip.GOLDEN),
                static (amount, source, token) =>
                    HextechManager.AddHextechChest(amount, source, token, TypeHextechShip.GOLDEN)
            ),
            TypeRewardAll.HEXTECH_KEY => new(
                HextechManager.GetHextechKey,
                static (amount, source, token) => HextechManager.AddHextechKey(amount, source, token)
            ),
            TypeRewardAll.HEXTECH_KEY_PIECE => new(
                HextechManager.GetHextechKeyPiece,
                static (amount, source, token) => HextechManager.AddHextechKeyPiece(amount, source, token)
            ),
            _ => null,
        };

    static Good Ship(int ship) =>
        Unlock(() => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)), (_, _) => Ships.Own(ship));

    /// <summary>
    /// Numbered items: the part of the name before the number, and a function that makes the item from the number.
    /// </summary>
    static readonly (string Family, Func<int, Good> Good)[] Numbered =
    [
        (
            "NUM_SPACE",
            static ship =>
                Counted(() => ItemManager.GetNumSpaceShip(ship), amount => ItemManager.AddNumSpaceShip(ship, amount))
        ),
        ("UNLOCK_SPACE", Ship),
        (
            "EVOLVE_STONE_",
            static kind =>
                new(
                    () => ItemManager.GetEvolveStone(kind),
                    (amount, source, token) => ItemManager.AddEvolveStone(kind, amount, token, source)
                )
        ),
        (
            "SUPER_WING_",
            static wing => Unlock(() => ItemManager.GetSuperWing(wing), (_, _) => ItemManager.WinSuperWing(wing))
        ),
        (
            "SKIN_SHIP_",
            static skin =>
                Unlock(
                    () => DecodeData.Get(SaveKeys.SKIN + skin),
                    (source, token) => Inventory.SetUnlockShipSkin(skin.ToString(), 1, source.ForSkins(), token)
                )
        ),
        (
            "TWIN_POWER_",
            static ship => Unlock(() => ItemManager.GetTwinPower(ship), (_, _) => ItemManager.SetTwinPower(ship, 1))
        ),
        (
            "PILOT",
            static pilot =>
                Unlock(
                    () => PilotManager.GetPilotUnlock(pilot),
                    (source, token) => PilotManager.SetPilotUnlock(pilot, 1, source.ForPilots(), token)
                )
        ),
        ("SHIP_COSTUME_", static ship => Costume(ship, 1)),
        ("SHIP_COSTUME_WORLDCUP_", static ship => Costume(ship, 2)),
        ("SHIP_COSTUME_CHRISTMAS_", static ship => Costume(ship, 3)),
        (
            "GOLDEN_SHIP",
            static ship =>
                Unlock(
                    () => HextechManager.GetHextechShipLv(ship - 1, TypeHextechShip.GOLDEN),
                    (_, _) =>
                        HextechManager.SetRawShipLv(
                            ship - 1,
                            Math.Max(1, HextechManager.GetHextechShipLv(ship - 1, TypeHextechShip.GOLDEN)),
                            TypeHextechShip.GOLDEN
                        )
                )
        ),
    ];

    static Good Costume(int ship, int costume) =>
        Unlock(() => ItemManager.GetShipCostume(ship, costume), (_, _) => ItemManager.SetShipCostume(ship, costume, 1));

    static Good CreateGood(TypeRewardAll id)
    {
        string name = id.ToString();
        Match numbered = LastNumberPattern().Match(name);
        Func<int, Good>? numberedGood = Array.Find(Numbered, row => row.Family == numbered.Groups["family"].Value).Good;
        return Single(id)
            ?? Card(name)
            ?? DroneSkinGood(name)
            ?? Talent(id)
            ?? Expert(id)
            ?? Part(id)
            ?? numberedGood?.Invoke(int.Parse(numbered.Groups["number"].Value))
            ?? Nothing;
    }

    [GeneratedRegex(@"^(?<family>.*?)(?<number>\d+)$")]
    private static partial Regex LastNumberPattern();

    /// <summary>Returns the key under which a ship skin is stored; null for other items.</summary>
    public static string? SkinOf(TypeRewardAll id)
    {
        const string Family = "SKIN_SHIP_";
        string name = id.ToString();
        return name.StartsWith(Family, StringComparison.Ordinal) ? name[Family.Length..] : null;
    }
}
