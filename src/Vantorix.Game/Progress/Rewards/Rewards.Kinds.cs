namespace Vantorix.Game;

// Cards, talents, expert items, golden ships and random items.
public static partial class Rewards
{
    /// <summary>A card never lowers a level that the player already has.</summary>
    static ItemAccess? FindCardAccess(RewardType id)
    {
        if (CardRewards.Find(id) is not var (key, level))
            return null;
        return CreateUnlockAccess(
            () => TalentLevels.GetCardLevel(key) >= level,
            () =>
            {
                ProtectedData.Set(key, Math.Max(level, ProtectedData.Get(key)));
                TalentLevels.ConvertCardsToTalents();
            }
        );
    }

    /// <summary>The amount of a talent is its level.</summary>
    static ItemAccess? FindTalentAccess(RewardType id)
    {
        if (Talent.Find(id) is not { } talent)
            return null;
        return new(
            () => talent.Level,
            (amount, source, token) =>
            {
                for (int level = 0; level < Math.Min(amount, TalentLevels.MaxLevel); level++)
                    TalentLevels.Raise(talent.Id, TalentSource.Spin, token);
            }
        );
    }

    /// <summary>Expert items are granted in pieces.</summary>
    static ItemAccess? FindExpertItemAccess(RewardType id) =>
        ExpertItemRewards.FindItem(id) is var item and not ExpertItemId.None
            ? new(
                () => MatrixItem.FromExpertItem(item).CollectedPieces,
                (amount, source, token) => MatrixItem.FromExpertItem(item).AddPieces(amount, ItemSource.Matrix, token)
            )
            : null;

    /// <summary>A part of a golden ship.</summary>
    static ItemAccess? FindGoldenPartAccess(RewardType id) =>
        GoldenShipStock.TryFindPart(id, out int ship, out int part)
            ? new(
                () => GoldenShipStock.GetOwnedPartCount(ship, part),
                (amount, source, token) => GoldenShipStock.AddParts(ship, part, amount, source, token)
            )
            : null;

    /// <summary>
    /// Replaces a random item by a specific one, preferably one that the player does not own yet. Returns any other id
    /// unchanged.
    /// </summary>
    internal static RewardType ResolveRandom(RewardType id)
    {
        if (id == RewardType.RandomEvolveStone)
            return StoneLottery.PickRandom();
        string? family = id switch
        {
            RewardType.RandomPilot => RewardFamily.Pilot,
            RewardType.RandomWings => RewardFamily.Wings,
            RewardType.RandomDroneSkin => RewardFamily.DroneSkin,
            RewardType.RandomShipSkin => RewardFamily.ShipSkin,
            _ => null,
        };
        if (family == null)
            return id;
        return PickMissing([.. Enum.GetValues<RewardType>().Where(item => RewardFamily.Of(item).Name == family)]);
    }

    /// <summary>
    /// Picks an item at random, preferably one that the player lacks, and among those a skin or costume for an owned
    /// ship or drone.
    /// </summary>
    internal static RewardType PickMissing(IReadOnlyList<RewardType> all)
    {
        RewardType[] missing = [.. all.Where(static id => GetOwnedAmount(id) == 0)];
        RewardType[] wearable = [.. missing.Where(HasWearerFor)];
        if (wearable.Length > 0)
            return GameRandom.Pick(wearable);
        return GameRandom.Pick(missing.Length > 0 ? missing : all);
    }

    /// <summary>Returns whether the player owns the ship or drone that can wear the item.</summary>
    static bool HasWearerFor(RewardType id)
    {
        RewardFamily family = RewardFamily.Of(id);
        if (family.Name == RewardFamily.DroneSkin)
            return Drones.IsOwned(family.Number);
        if (family.Name == RewardFamily.ShipSkin || family.IsCostume)
            return Ships.IsOwned(family.Number);
        return true;
    }
}
