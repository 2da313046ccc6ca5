using System.Text.RegularExpressions;

namespace Vantorix.Game;

public static partial class Rewards
{
    /// <summary>
    /// Parts of card names, and the keys under which the levels of these cards are stored. The first match counts.
    /// </summary>
    static readonly (string Word, string Key)[] CardKinds =
    [
        ("DRONE_DAMAGE", SaveKeys.CARD_DRONE_DAMAGE),
        ("BOMB_DAMAGE", SaveKeys.CARD_BOMB_DAME),
        ("DRONE_TIME", SaveKeys.CARD_DRONE_TIME),
        ("EVOLVE_TIME", SaveKeys.CARD_EVOLVE_TIME),
        ("QUEST_DROP", SaveKeys.CARD_QUEST_DROP),
        ("LUCKY_SHIP", SaveKeys.CARD_LUCKY_SHIP),
        ("SLOW_BULLET", SaveKeys.CARD_SLOW_BULLET),
        ("BULLET_SLOW", SaveKeys.CARD_SLOW_BULLET),
        ("SLOW_ENEMY", SaveKeys.CARD_SLOW_ENEMY),
        ("ENEMY_SLOW", SaveKeys.CARD_SLOW_ENEMY),
        ("SHIELD", SaveKeys.CARD_SHIELD_TIME),
        ("SUPER", SaveKeys.CARD_SUPER_TIME),
        ("POWER", SaveKeys.CARD_POWER),
        ("DAMAGE", SaveKeys.CARD_DAMAGE),
    ];

    static readonly (string Word, int Level)[] CardGrades =
    [
        ("PLATINUM", 4),
        ("_4", 4),
        ("GOLD", 3),
        ("SILVER", 2),
        ("", 1),
    ];

    /// <summary>A card grants a level of its kind. It never lowers a level that the player already has.</summary>
    static Good? Card(string name)
    {
        if (!name.StartsWith("CARD_", StringComparison.Ordinal))
            return null;
        string key = Array.Find(CardKinds, kind => name.Contains(kind.Word)).Key;
        int level = Array.Find(CardGrades, grade => name.Contains(grade.Word)).Level;
        return Unlock(
            () => ItemManager.LevelOfCard(key) >= level ? 1 : 0,
            (_, _) =>
            {
                DecodeData.Set(key, Math.Max(level, DecodeData.Get(key)));
                ItemManager.ConvertCardToTalent(true);
            }
        );
    }

    static Good? DroneSkinGood(string name)
    {
        if (DroneSkin().Match(name) is not { Success: true } match)
            return null;
        int drone = int.Parse(match.Groups[1].Value);
        int skin = int.Parse(match.Groups[2].Value);
        return Unlock(
            () => ItemManager.GetDroneSkin(drone, skin),
            (source, token) => ItemManager.SetDroneSkin(drone, skin, 1, source.ForDrones(), token)
        );
    }

    [GeneratedRegex(@"^DRONE(\d+)_SKIN(\d+)$")]
    private static partial Regex DroneSkin();

    static Good? Talent(TypeRewardAll id)
    {
        if (id is < TypeRewardAll.TALENT_SUPER or > TypeRewardAll.TALENT_POWER_UP)
            return null;
        TalentID talent = (TalentID)(id - TypeRewardAll.TALENT_SUPER);
        return new(
            () => ItemManager.GetTalentLevel(talent),
            (amount, _, token) =>
            {
                for (int level = 0; level < Math.Min(amount, ItemManager.MaxTalentLevel); level++)
                    ItemManager.AddTalentLevel(talent, TalentSource.Spin, token);
            }
        );
    }

    /// <summary>Expert items are granted in pieces.</summary>
    static Good? Expert(TypeRewardAll id) =>
        ItemManager.ExpertItemOf(id) is var item and not ExpertItemId.NONE
            ? new(
                () => MatrixItem.OfExpert(item).Collected,
                (amount, _, token) => MatrixItem.OfExpert(item).AddPieces(amount, ItemSource.Matrix, token)
            )
            : null;

    static Good? Part(TypeRewardAll id) =>
        HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out int part)
            ? new(
                () => HextechManager.GetHextechPart(ship, part, TypeHextechShip.GOLDEN),
                (amount, source, token) =>
                    HextechManager.AddHextechPart(ship, part, amount, source, token, TypeHextechShip.GOLDEN)
            )
            : null;

    /// <summary>
    /// Replaces a random item by a specific one, preferably one that the player does not own yet. Returns any other id
    /// unchanged.
    /// </summary>
    internal static TypeRewardAll ResolveRandom(TypeRewardAll id)
    {
        if (id == TypeRewardAll.RANDOM_EVOLVE_STONE)
            return ItemManager.GetTypeStoneRandom();
        string? pattern = id switch
        {
            TypeRewardAll.RANDOM_PILOT => @"^PILOT\d+$",
            TypeRewardAll.RANDOM_SUPER_WIND => "^SUPER_WING_",
            TypeRewardAll.RANDOM_SKIN_DRONE => @"^DRONE\d+_SKIN\d$",
            TypeRewardAll.RANDOM_SKIN_SHIP => "^SKIN_SHIP_",
            _ => null,
        };
        return pattern == null
            ? id
            : PickMissing([.. Enum.GetValues<TypeRewardAll>().Where(item => Regex.IsMatch(item.ToString(), pattern))]);
    }

    /// <summary>
    /// Picks an item at random, preferably one that the player lacks, and among those a skin or costume for an owned
    /// ship or drone.
    /// </summary>
    internal static TypeRewardAll PickMissing(IReadOnlyList<TypeRewardAll> all)
    {
        TypeRewardAll[] missing = [.. all.Where(static id => Owned(id) == 0)];
        TypeRewardAll[] wearable = [.. missing.Where(CanEquip)];
        return Rng.Pick(
            wearable.Length > 0 ? wearable
            : missing.Length > 0 ? missing
            : all
        );
    }

    /// <summary>Returns whether the player owns the ship or drone that can wear the item.</summary>
    static bool CanEquip(TypeRewardAll id)
    {
        string name = id.ToString();
        if (DroneSkin().Match(name) is { Success: true } droneSkin)
            return Drones.IsOwned(int.Parse(droneSkin.Groups[1].Value));
        if (SkinOf(id) is { } shipSkin)
            return Ships.IsOwned(int.Parse(shipSkin[..^1]));
        if (name.StartsWith("SHIP_COSTUME_", StringComparison.Ordinal))
            return Ships.IsOwned(int.Parse(LastNumberPattern().Match(name).Groups["number"].Value));
        return true;
    }
}
