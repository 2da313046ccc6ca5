namespace Vantorix.Game;

// The expert rank of a ship, and the damage bonus from the pieces of its skins.
public static partial class Inventory
{
    /// <summary>Total experience needed for each rank.</summary>
    public static readonly int[] ExperienceByExpertRank = [0, 2000, 5000, 10000, 20000, 30000, 40000];

    /// <summary>Damage bonus in percent for each expert rank of the current ship.</summary>
    public const int DamagePercentPerExpertRank = 2;

    /// <summary>Number of ships that gain damage from skin pieces. The merged ships after them do not.</summary>
    public const int ShipsWithSkinPieces = 10;

    /// <summary>The damage that a ship gains from the pieces of its skins.</summary>
    /// <param name="Percent">Bonus for each piece, in percent.</param>
    /// <param name="Max">Maximum bonus of all pieces, as a fraction: 0.4 is 40%.</param>
    readonly record struct SkinPieceBonus(float Percent, float Max);

    [ByShip]
    static readonly ShipTable<SkinPieceBonus> SkinPieceBonuses =
    [
        new(Percent: 1, Max: 0.4f),
        new(Percent: 1, Max: 0.4f),
        new(Percent: 1, Max: 0.4f),
        new(Percent: 0.6f, Max: 0.36f),
        new(Percent: 0.4f, Max: 0.24f),
        new(Percent: 0.3f, Max: 0.24f),
        new(Percent: 0.2f, Max: 0.2f),
        new(Percent: 0.15f, Max: 0.15f),
        new(Percent: 0.08f, Max: 0.11f),
        new(Percent: 0.07f, Max: 0.12f),
        new(Percent: 0.07f, Max: 0.12f),
        new(Percent: 0.07f, Max: 0.12f),
        new(Percent: 0.07f, Max: 0.12f),
        new(Percent: 0.07f, Max: 0.12f),
    ];

    public static int GetExpertRank(int ship) => ProtectedData.Get(SaveKeys.ShipExpertRank + ship);

    public static void RaiseExpertRank(int ship) =>
        ProtectedData.Set(SaveKeys.ShipExpertRank + ship, Math.Min(GetExpertRank(ship) + 1, GameNumbers.MaxExpertRank));

    public static bool HasExperienceForNextRank(int ship)
    {
        int rank = GetExpertRank(ship);
        return rank < GameNumbers.MaxExpertRank && GetShipExperience(ship) >= ExperienceByExpertRank[rank + 1];
    }

    /// <summary>Returns the experience beyond the threshold of the highest rank that it reaches.</summary>
    public static int GetExperienceBeyondRank(int ship)
    {
        int experience = GetShipExperience(ship);
        return experience - ExperienceByExpertRank.Last(threshold => threshold <= experience);
    }

    /// <summary>Returns the damage bonus from all pieces of the ship's second and third skin, as a fraction.</summary>
    public static float GetSkinPiecesDamageBonus(int ship)
    {
        if (ship < 1 || ship > SkinPieceBonuses.Count)
            return 0;
        (float percent, float max) = SkinPieceBonuses[ship];
        return Math.Min(max, percent * CountAllSkinPieces(ship) * 0.01f);
    }

    public static float GetDamagePercentPerSkinPiece(int ship) =>
        ship is > 0 and <= ShipsWithSkinPieces ? SkinPieceBonuses[ship].Percent : 0;

    /// <summary>
    /// Returns the damage bonus in percent of one more of these pieces, or 0 if pieces add nothing or the maximum is
    /// reached.
    /// </summary>
    public static float GetNextPieceDamagePercent(MatrixItem item)
    {
        int ship = item.SkinShip;
        if (ship is < 1 or > ShipsWithSkinPieces)
            return 0;
        bool isCountedSkin = RewardFamily.Of(item.Reward).SecondNumber is 2 or 3;
        (float percent, float max) = SkinPieceBonuses[ship];
        return isCountedSkin && GetSkinPiecesDamageBonus(ship) < max ? percent : 0;
    }

    public static int CountAllSkinPieces(int ship) =>
        ship > ShipsWithSkinPieces ? 0 : CountSkinPieces(ship, 2) + CountSkinPieces(ship, 3);

    public static int CountSkinPieces(int ship, int skin) =>
        MatrixItem.Find(NumberedRewards.FindShipSkin(ship, skin)) is { } item ? item.CollectedPieces : 0;
}
