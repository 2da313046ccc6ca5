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

    /// <summary>The damage that a ship gains from the pieces of its skins, in percent.</summary>
    readonly record struct SkinPieceBonus(float PercentPerPiece, float MaxPercent);

    static readonly ShipTable<SkinPieceBonus> SkinPieceBonuses =
    [
        new(PercentPerPiece: 1, MaxPercent: 40),
        new(PercentPerPiece: 1, MaxPercent: 40),
        new(PercentPerPiece: 1, MaxPercent: 40),
        new(PercentPerPiece: 0.6f, MaxPercent: 36),
        new(PercentPerPiece: 0.4f, MaxPercent: 24),
        new(PercentPerPiece: 0.3f, MaxPercent: 24),
        new(PercentPerPiece: 0.2f, MaxPercent: 20),
        new(PercentPerPiece: 0.15f, MaxPercent: 15),
        new(PercentPerPiece: 0.08f, MaxPercent: 11),
        new(PercentPerPiece: 0.07f, MaxPercent: 12),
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
        if (!HasSkinPieceBonus(ship))
            return 0;
        (float percentPerPiece, float maxPercent) = SkinPieceBonuses[ship];
        return Math.Min(maxPercent / 100, percentPerPiece * CountAllSkinPieces(ship) * 0.01f);
    }

    static bool HasSkinPieceBonus(int ship) => ship is > 0 and <= ShipsWithSkinPieces;

    public static float GetDamagePercentPerSkinPiece(int ship) =>
        HasSkinPieceBonus(ship) ? SkinPieceBonuses[ship].PercentPerPiece : 0;

    /// <summary>
    /// Returns the damage bonus in percent of one more of these pieces, or 0 if pieces add nothing or the maximum is
    /// reached.
    /// </summary>
    public static float GetNextPieceDamagePercent(MatrixItem item)
    {
        int ship = item.SkinShip;
        bool isCountedSkin = HasSkinPieceBonus(ship) && RewardFamily.Of(item.Reward).SecondNumber is 2 or 3;
        if (!isCountedSkin)
            return 0;
        (float percentPerPiece, float maxPercent) = SkinPieceBonuses[ship];
        return GetSkinPiecesDamageBonus(ship) < maxPercent / 100 ? percentPerPiece : 0;
    }

    public static int CountAllSkinPieces(int ship) =>
        HasSkinPieceBonus(ship) ? CountSkinPieces(ship, 2) + CountSkinPieces(ship, 3) : 0;

    public static int CountSkinPieces(int ship, int skin) =>
        MatrixItem.Find(NumberedRewards.FindShipSkin(ship, skin)) is { } item ? item.CollectedPieces : 0;
}
