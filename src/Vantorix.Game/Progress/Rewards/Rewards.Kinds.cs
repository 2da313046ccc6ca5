using System.Text.RegularExpressions;

namespace Vantorix.Game;

// Items whose names contain more than a number, such as "CARD_GOLD_DRONE_TIME" or "DRONE3_SKIN1", and random items.
public static partial class Rewards
{
    /// <summary>
    /// Parts of card names, and the keys under which the levels of these cards are stored. The first match counts.
    /// </summary>
    static readonly (string Word, string Key)[] CardKeysByWord =
    [
        ("DRONE_DAMAGE", SaveKeys.CardDroneDamage),
        ("BOMB_DAMAGE", SaveKeys.CardBombDamage),
        ("DRONE_TIME", SaveKeys.CardDroneTime),
        ("EVOLVE_TIME", SaveKeys.CardEvolveTime),
        ("QUEST_DROP", SaveKeys.CardQuestDrop),
        ("LUCKY_SHIP", SaveKeys.CardLuckyShip),
        ("SLOW_BULLET", SaveKeys.CardSlowBullet),
        ("BULLET_SLOW", SaveKeys.CardSlowBullet),
        ("SLOW_ENEMY", SaveKeys.CardSlowEnemy),
        ("ENEMY_SLOW", SaveKeys.CardSlowEnemy),
        ("SHIELD", SaveKeys.CardShieldTime),
        ("SUPER", SaveKeys.CardSuperTime),
        ("POWER", SaveKeys.CardPower),
        ("DAMAGE", SaveKeys.CardDamage),
    ];

    /// <summary>Parts of card names, and the level that such a card grants. The first match counts.</summary>
    static readonly (string Word, int Level)[] CardLevelsByWord =
    [
        ("PLATINUM", 4),
        ("_4", 4),
        ("GOLD", 3),
        ("SILVER", 2),
        ("", 1),
    ];

    /// <summary>A card grants a level of its kind. It never lowers a level that the player already has.</summary>
    static ItemAccess? CardAccess(string name)
    {
        if (!name.StartsWith("CARD_", StringComparison.Ordinal))
            return null;
        string key = Array.Find(CardKeysByWord, kind => name.Contains(kind.Word)).Key;
        int level = Array.Find(CardLevelsByWord, grade => name.Contains(grade.Word)).Level;
        return UnlockAccess(
            () => TalentLevels.LevelOfCard(key) >= level ? 1 : 0,
            (_, _) =>
            {
                ProtectedData.Set(key, Math.Max(level, ProtectedData.Get(key)));
                TalentLevels.ConvertCardsToTalents(true);
            }
        );
    }

    static ItemAccess? DroneSkinAccess(string name)
    {
        if (DroneSkinPattern().Match(name) is not { Success: true } match)
            return null;
        int drone = int.Parse(match.Groups[1].Value);
        int skin = int.Parse(match.Groups[2].Value);
        return UnlockAccess(
            () => PlayerHangar.IsDroneSkinOwned(drone, skin),
            (source, token) => PlayerHangar.SetDroneSkinOwned(drone, skin, 1, source.ForDrones(), token)
        );
    }

    [GeneratedRegex(@"^DRONE(\d+)_SKIN(\d+)$")]
    private static partial Regex DroneSkinPattern();

    /// <summary>The amount of a talent is its level.</summary>
    static ItemAccess? TalentAccess(RewardType id)
    {
        if (id is < RewardType.SuperTimeTalent or > RewardType.PowerUpTalent)
            return null;
        TalentId talent = (TalentId)(id - RewardType.SuperTimeTalent);
        return new(
            () => TalentLevels.Get(talent),
            (amount, _, token) =>
            {
                for (int level = 0; level < Math.Min(amount, TalentLevels.MaxLevel); level++)
                    TalentLevels.Raise(talent, TalentSource.Spin, token);
            }
        );
    }

    /// <summary>Expert items are granted in pieces.</summary>
    static ItemAccess? ExpertItemAccess(RewardType id) =>
        ExpertDraws.ItemOf(id) is var item and not ExpertItemId.None
            ? new(
                () => MatrixItem.OfExpertItem(item).CollectedPieces,
                (amount, _, token) => MatrixItem.OfExpertItem(item).AddPieces(amount, ItemSource.Matrix, token)
            )
            : null;

    /// <summary>A part of a golden ship.</summary>
    static ItemAccess? GoldenPartAccess(RewardType id) =>
        GoldenShipStock.TryFindPart(id, out int ship, out int part)
            ? new(
                () => GoldenShipStock.OwnedPartCount(ship, part),
                (amount, source, token) => GoldenShipStock.AddParts(ship, part, amount, source, token)
            )
            : null;

    /// <summary>
    /// Replaces a random item by a specific one, preferably one that the player does not own yet. Returns any other id
    /// unchanged.
    /// </summary>
    internal static RewardType DrawIfRandom(RewardType id)
    {
        if (id == RewardType.RandomEvolveStone)
            return StoneStock.DrawRandom();
        string? pattern = id switch
        {
            RewardType.RandomPilot => @"^PILOT\d+$",
            RewardType.RandomWings => "^SUPER_WING_",
            RewardType.RandomDroneSkin => @"^DRONE\d+_SKIN\d$",
            RewardType.RandomShipSkin => "^SKIN_SHIP_",
            _ => null,
        };
        if (pattern == null)
            return id;
        return PickMissing([
            .. Enum.GetValues<RewardType>().Where(item => Regex.IsMatch(StoredNames.Of(item), pattern)),
        ]);
    }

    /// <summary>
    /// Picks an item at random, preferably one that the player lacks, and among those a skin or costume for an owned
    /// ship or drone.
    /// </summary>
    internal static RewardType PickMissing(IReadOnlyList<RewardType> all)
    {
        RewardType[] missing = [.. all.Where(static id => OwnedAmount(id) == 0)];
        RewardType[] wearable = [.. missing.Where(HasWearerFor)];
        if (wearable.Length > 0)
            return GameRandom.Pick(wearable);
        return GameRandom.Pick(missing.Length > 0 ? missing : all);
    }

    /// <summary>Returns whether the player owns the ship or drone that can wear the item.</summary>
    static bool HasWearerFor(RewardType id)
    {
        string name = StoredNames.Of(id);
        if (DroneSkinPattern().Match(name) is { Success: true } droneSkin)
            return Drones.IsOwned(int.Parse(droneSkin.Groups[1].Value));
        if (ShipSkinKeyOf(id) is { } shipSkin)
            return Ships.IsOwned(int.Parse(shipSkin[..^1]));
        if (name.StartsWith("SHIP_COSTUME_", StringComparison.Ordinal))
            return Ships.IsOwned(int.Parse(LastNumberPattern().Match(name).Groups["number"].Value));
        return true;
    }
}
