namespace Vantorix.Game;

/// <summary>
/// The pieces of matrix items that the player has collected, and the weekly sale of skins that consist of such pieces.
/// </summary>
public static class MatrixStock
{
    const int SkinSaleDays = 6;

    /// <summary>Ships in the order in which their skins are on sale.</summary>
    public static readonly int[] ShipsInSkinSaleOrder = [1, 4, 7, 9, 2, 5, 8, 10, 3, 6];

    public static int GetTurnCount(string kind) => Counters.GetProtected(SaveKeys.MatrixTurnCount + kind);

    public static void CountTurn(string kind) =>
        Counters.SetProtected(SaveKeys.MatrixTurnCount + kind, GetTurnCount(kind) + 1);

    public static int GetPieces(int rank, int item) =>
        Counters.GetProtected($"{SaveKeys.MatrixItemAmount}{rank}{item}");

    public static void AddPieces(int rank, int item, int value) =>
        Counters.SetProtected($"{SaveKeys.MatrixItemAmount}{rank}{item}", GetPieces(rank, item).AddSaturated(value));

    public static int GetOffersToday(int pack) => Counters.GetProtected(SaveKeys.MatrixOffersToday + pack);

    public static void CountOffer(int pack) =>
        Counters.SetProtected(SaveKeys.MatrixOffersToday + pack, GetOffersToday(pack).AddSaturated(1));

    public static void ResetOffersToday(int pack) => Counters.SetProtected(SaveKeys.MatrixOffersToday + pack, 0);

    public static WeeklySaleSkin GetSkinOnSale() => (WeeklySaleSkin)Counters.GetProtected(SaveKeys.SkinOnSale);

    public static void SetSkinOnSale(WeeklySaleSkin skin) => Counters.SetProtected(SaveKeys.SkinOnSale, (int)skin);

    public static int GetSkinSaleNumber() => Counters.GetProtected(SaveKeys.SkinSaleNumber);

    public static void SetSkinSaleNumber(int value) => Counters.SetProtected(SaveKeys.SkinSaleNumber, value);

    public static bool IsSkinSalePackBought(int pack) => Counters.GetProtected(SaveKeys.SkinSalePackBought + pack) == 1;

    public static void SetSkinSalePackBought(int pack, bool value) =>
        Counters.SetProtected(SaveKeys.SkinSalePackBought + pack, value ? 1 : 0);

    public static int GetSkinSaleStartDay() => Counters.GetProtected(SaveKeys.SkinSaleStartDay);

    public static void StoreSkinSaleStartDay() =>
        Counters.SetProtected(SaveKeys.SkinSaleStartDay, TrustedTime.Instance.Now.DayOfYear);

    /// <summary>Adds pieces of a skin. Does nothing if the skin does not belong to the matrix.</summary>
    public static void GrantSaleSkinPieces(WeeklySaleSkin skin, int value, string? bindingToken)
    {
        if (skin != 0 && MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is { } item)
            GrantAndShowPieces(item, value, bindingToken);
    }

    static void GrantAndShowPieces(MatrixItem item, int value, string? bindingToken)
    {
        if (value == 0)
            return;
        item.AddPieces(value, ItemSource.Matrix, bindingToken);
        RewardPopup popup = RewardPopup.Instance;
        popup.ShouldMarkPieces = true;
        popup.MissingPieces = item.PiecesToUnlock - item.CollectedPieces + 1;
        popup.ShowItems([(int)item.Reward], [value]);
    }

    /// <summary>Puts a new skin on sale every week.</summary>
    public static void StartSkinSaleIfDue()
    {
        const int DaysOfYear = 365;
        int startDay = GetSkinSaleStartDay();
        int difference = Math.Abs(TrustedTime.Instance.Now.DayOfYear - startDay);
        // In January, the days of the year are far from those in December.
        int daysOnSale = Math.Min(difference, DaysOfYear - difference);
        if (daysOnSale > SkinSaleDays || startDay == 0)
            StartNextSkinSale();
    }

    public static void StartNextSkinSale()
    {
        int number = GetSkinSaleNumber() < ShipsInSkinSaleOrder.Length ? GetSkinSaleNumber() + 1 : 1;
        SetSkinSaleNumber(number);
        for (int pack = 1; pack <= 3; pack++)
            SetSkinSalePackBought(pack, false);
        SetSkinOnSale(PickSkinForSale(ShipsInSkinSaleOrder[number - 1]));
        StoreSkinSaleStartDay();
        MissionTrack.SetRewardSkin((int)GetSkinOnSale());
    }

    /// <summary>
    /// Returns skin 2 or 3 of the ship, or its later version (4 or 5) if the player owns that one.
    /// </summary>
    public static WeeklySaleSkin PickSkinForSale(int ship)
    {
        int skin = ship switch
        {
            // These ships have only one skin for sale.
            1 => 3,
            10 => 2,
            _ => GameRandom.Range(2, 4),
        };
        if (Counters.GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1)
            skin += 2;
        return Enum.TryParse($"Ship{ship}Skin{skin}", out WeeklySaleSkin sale) ? sale : 0;
    }
}
