namespace Vantorix.Game;

/// <summary>
/// Each week, the shop sells pieces of another skin, in three packs of different sizes. Pieces of this skin are also
/// among the rewards of the mission track.
/// </summary>
static class SkinOfTheWeek
{
    const int DaysOnSale = 7;
    const int PackCount = 3;

    /// <summary>The ships in the order in which their skins are on sale.</summary>
    static readonly int[] ShipsInOrder = [1, 4, 7, 9, 2, 5, 8, 10, 3, 6];

    /// <summary>
    /// The skin on sale; 0 if there has never been a sale, or if a newer version on another device has chosen a skin that
    /// this version does not know.
    /// </summary>
    public static WeeklySaleSkin Current =>
        (WeeklySaleSkin)PlayerValues.GetProtected(SaveKeys.SkinOnSale) is var skin && Enum.IsDefined(skin) ? skin : 0;

    /// <summary>Returns whether the player has bought the pack, which has a number from 1 to 3.</summary>
    public static bool IsPackBought(int pack) => PlayerValues.GetProtected(SaveKeys.SkinSalePackBought + pack) == 1;

    public static void MarkPackAsBought(int pack) => PlayerValues.SetProtected(SaveKeys.SkinSalePackBought + pack, 1);

    /// <summary>Puts the next skin on sale if a week has passed.</summary>
    public static void StartNextIfDue()
    {
        const int DaysOfYear = 365;
        int startDay = PlayerValues.GetProtected(SaveKeys.SkinSaleStartDay);
        int difference = Math.Abs(TrustedTime.Instance.Now.DayOfYear - startDay);
        // In January, the days of the year are far from those in December.
        int daysPassed = Math.Min(difference, DaysOfYear - difference);
        bool isFirstSale = startDay == 0;
        if (isFirstSale || daysPassed >= DaysOnSale)
            StartNext();
    }

    public static void StartNext()
    {
        int previousNumber = PlayerValues.GetProtected(SaveKeys.SkinSaleNumber);
        int number = previousNumber < ShipsInOrder.Length ? previousNumber + 1 : 1;
        PlayerValues.SetProtected(SaveKeys.SkinSaleNumber, number);
        for (int pack = 1; pack <= PackCount; pack++)
            PlayerValues.SetProtected(SaveKeys.SkinSalePackBought + pack, 0);
        PlayerValues.SetProtected(SaveKeys.SkinOnSale, (int)PickSkin(ShipsInOrder[number - 1]));
        PlayerValues.SetProtected(SaveKeys.SkinSaleStartDay, TrustedTime.Instance.Now.DayOfYear);
        MissionTrack.SetRewardSkin((int)Current);
    }

    /// <summary>
    /// Returns skin 2 or 3 of the ship. If the player owns it, this is its later version: skin 4 or 5.
    /// </summary>
    static WeeklySaleSkin PickSkin(int ship)
    {
        const int DistanceToLaterVersion = 2;
        int skin = ship switch
        {
            // These ships have only one skin for sale.
            1 => 3,
            10 => 2,
            _ => GameRandom.Range(2, 4),
        };
        bool isOwned = PlayerValues.GetProtected($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1;
        if (isOwned)
            skin += DistanceToLaterVersion;
        return Enum.TryParse($"Ship{ship}Skin{skin}", out WeeklySaleSkin sale) ? sale : 0;
    }
}
