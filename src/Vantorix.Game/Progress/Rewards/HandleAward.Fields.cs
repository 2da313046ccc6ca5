/*
 * Maps each field name in an award's first set to the action that grants it. HandleSet1Final walks
 * the table from top to bottom and calls an action with the field's value and the binding token,
 * skipping values of 0. The actions write to the player's stored data, and those with something to
 * display pass it to Show, which fills the two lists that Handle later gives to the reward screen.
 * One action also reads the static set1, so Handle must parse the award first.
 */
namespace Vantorix.Game;

// The fields of an award's first set, in the order in which they are granted.
public partial class HandleAward
{
    /// <summary>
    /// Wing numbers come from the position in Wings: HalloWing at index 0 becomes SUPER_WING_2, and
    /// GoldenWing at index 15 becomes SUPER_WING_17. Reordering that text would therefore grant
    /// different wings, and a name without an enum member makes Enum.Parse throw while the class is
    /// being initialized. The stone fields likewise need ten consecutive enum values from
    /// EVOLVE_STONE_1 on.
    /// </summary>
    static readonly (string Field, Action<HandleAward, int, string> Grant)[] Fields =
    [
        Counted("gold", TypeRewardAll.GOLD),
        Counted("cryral", TypeRewardAll.CRYSTAL),
        .. Each("Sung", 4, 14, static (_, ship, _, _) => Ships.Own(ship)),
        Counted("piece", TypeRewardAll.PIECE),
        Counted("normalChest", TypeRewardAll.NORMAL_CHEST),
        Counted("epicChest", TypeRewardAll.EPIC_CHEST),
        Counted("mythicalChest", TypeRewardAll.MYTHICAL_CHEST),
        Counted("ticket", TypeRewardAll.TICKET_MINISHIP),
        .. Enumerable
            .Range(1, 10)
            .Select(static kind => Counted("Stone" + kind, TypeRewardAll.EVOLVE_STONE_1 + kind - 1)),
        ("level", static (_, level, _) => SetLevel(level)),
        ("VipPoint", static (_, points, _) => SetVip(set1["Vip"], points)),
        .. Each(
            "Drone",
            1,
            10,
            static (award, drone, _, _) =>
            {
                // The field's value is ignored, so any value but 0 grants the drone.
                ItemManager.SetMiniShip(drone);
                award.Show(UIRewardAll.GetTypeDroneSkin(drone, 1), 1);
            }
        ),
        Counted("eventCoin", TypeRewardAll.COIN_EVENT),
        Unlocked("ShieldFrozen", TypeRewardAll.ITEM_SHIELD_ICE),
        Unlocked("ShieldFire", TypeRewardAll.ITEM_SHIELD_FIRE),
        Unlocked("BombPlus", TypeRewardAll.ITEM_BOMB_THUNDER),
        .. Wings
            .Split(' ')
            .Select(static (field, i) => Unlocked(field, Enum.Parse<TypeRewardAll>("SUPER_WING_" + (i + 2)))),
        .. Each(
            "SkinDrone",
            1,
            10,
            static (award, drone, skin, token) =>
            {
                // Here the value is the number of the skin: SkinDrone3 with value 2 unlocks skin 2
                // of drone 3.
                ItemManager.SetDroneSkin(drone, skin, 1, DroneUnlockType.GiftCode, token);
                award.Show(UIRewardAll.GetTypeDroneSkin(drone, 2), 1);
            }
        ),
        .. Each(
            "LevelShip",
            1,
            GameNumbers.MAX_SHIP,
            static (_, ship, value, _) => DecodeData.Set(SaveKeys.EXPERT_EXP_SHIP + ship, value)
        ),
        .. Each(
            "TwinPower",
            1,
            GameNumbers.MAX_SHIP,
            static (_, ship, value, _) => ItemManager.SetTwinPower(ship, value)
        ),
        Counted("energyPilotPack", TypeRewardAll.PILOT_ITEM_RECHARGE),
        ("pilot", static (_, pilot, token) => PilotManager.SetPilotUnlock(pilot, 1, PilotSource.Handle, token)),
        Counted("energy", TypeRewardAll.ENERGY),
        Costume("cosHalloween", 1, "SHIP_COSTUME_"),
        Costume("cosWorldCup", 2, "SHIP_COSTUME_WORLDCUP_"),
        Costume("cosChristmas", 3, "SHIP_COSTUME_CHRISTMAS_"),
        Counted("hextechKeyPiece", TypeRewardAll.HEXTECH_KEY_PIECE),
        Counted("hextechKey", TypeRewardAll.HEXTECH_KEY),
        Counted("hextechChest", TypeRewardAll.HEXTECH_CHEST),
    ];

    /// <summary>A field with an amount. A negative amount takes the item away.</summary>
    static (string, Action<HandleAward, int, string>) Counted(string field, TypeRewardAll id) =>
        (
            field,
            (award, value, token) =>
            {
                Rewards.Adjust(id, value, TransactionSource.GiftCode, token);
                award.Show(id, value);
            }
        );

    /// <summary>
    /// Grants exactly one item whatever the value is, and lists it with amount 0, for which
    /// ItemRewardAll picks the legend frame.
    /// </summary>
    static (string, Action<HandleAward, int, string>) Unlocked(string field, TypeRewardAll id) =>
        (
            field,
            (award, _, token) =>
            {
                Rewards.Grant(id, 1, TransactionSource.GiftCode, token);
                award.Show(id, 0);
            }
        );

    /// <summary>
    /// Both ends are included: "Sung" from 4 to 14 gives 14 - 4 + 1 = 11 fields. Each action
    /// captures its own number and passes it on before the value.
    /// </summary>
    static IEnumerable<(string, Action<HandleAward, int, string>)> Each(
        string field,
        int first,
        int last,
        Action<HandleAward, int, int, string> grant
    ) =>
        Enumerable
            .Range(first, last - first + 1)
            .Select(number =>
                (
                    field + number,
                    new Action<HandleAward, int, string>((award, value, token) => grant(award, number, value, token))
                )
            );

    /// <summary>
    /// The field's value is the number of the ship. Only some costumes have an id, and thus an icon to show.
    /// </summary>
    static (string, Action<HandleAward, int, string>) Costume(string field, int costume, string family) =>
        (
            field,
            (award, ship, _) =>
            {
                // Stored before the id is looked up, so a costume without an id is still granted.
                ItemManager.SetShipCostume(ship, costume, 1);
                if (Enum.TryParse(family + ship, out TypeRewardAll id))
                    award.Show(id, 0);
            }
        );

    static void SetLevel(int level)
    {
        // A negative level becomes 0, which skips the loop below, and the upper limit also bounds
        // the number of keys it writes.
        level = Math.Clamp(level, 0, GameNumbers.MAX_LEVEL);
        MGEncryptedData.SetInt(SaveKeys.LEVEL_COPY, level);
        DecodeData.Set(SaveKeys.LEVEL, level);
        DecodeData.Set(SaveKeys.LEVEL_BOSS, level);
        for (int passed = 1; passed <= level; passed++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + passed, 3);
    }

    /// <summary>
    /// The level is taken as given, not derived from the points, which are stored under two keys
    /// that must stay equal.
    /// </summary>
    static void SetVip(int level, int points)
    {
        MGEncryptedData.SetInt("PointVip", points);
        DecodeData.Set(SaveKeys.VIP_POINT, points);
        ItemManager.SetVip(level, VipLevels.Last);
    }
}
