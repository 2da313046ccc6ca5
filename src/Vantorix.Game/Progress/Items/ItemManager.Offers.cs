namespace Vantorix.Game;

// Counts how often offers were shown, accepted and bought.
public partial class ItemManager
{
    public static int GetDaySaleNew() => GetStored("CountDaySaleNew");

    public static void SetDaySaleNew(int value) => SetStored("CountDaySaleNew", value);

    public static void AddDaySaleNew() => SetDaySaleNew(GetDaySaleNew() + 1);

    public static int GetDaySaleItem(int day) => GetStored("CurrentSaleItem" + day);

    public static void SetDaySaleItem(int day, int pack) => SetStored("CurrentSaleItem" + day, pack);

    public static int GetPackShipShowed(int pack) => GetStored("PackShipShowed" + pack);

    public static void SetPackShipShowed(int pack) => SetStored("PackShipShowed" + pack, 1);

    public static void ResetCountSaleShow(SalePackType pack) => SetStored("CountSaleShow" + (int)pack, 0);

    public static void ResetCountNotSaleShow(SalePackType pack) => SetStored("CountNotSaleShow" + (int)pack, 0);

    public static int GetCountShowSub(int type) => GetStored("CountShowSub" + type);

    public static void SetCountShowSub(int type, int value) => SetStored("CountShowSub" + type, value);

    public static int GetSubEvent() => GetEncoded("SubBigEvent" + GAMESTATE.nameEvent);

    public static void SetSubEvent(int value) => SetEncoded("SubBigEvent" + GAMESTATE.nameEvent, value);

    public static int GetSaleBoughtToday() => GetEncoded("SALEPBT");

    public static void AddSaleBoughtToday(int value) => SetEncoded("SALEPBT", GetSaleBoughtToday().AddSaturated(value));

    public static void ResetSaleBoughtToday() => SetEncoded("SALEPBT", 0);

    public static int GetBestSaleBoughtToday() => GetEncoded("BSPBT");

    public static void AddBestSaleBoughtToday(int value) =>
        SetEncoded("BSPBT", GetBestSaleBoughtToday().AddSaturated(value));

    public static void ResetBestSaleBoughtToday() => SetEncoded("BSPBT", 0);

    public static int GetShopPackBought(int pack) => GetEncoded("SPBT" + pack);

    public static void SetShopPackBought(int pack, int value) => SetEncoded("SPBT" + pack, value);

    public static int GetIAPGoldToday() => GetStored("IAPGoldToday");

    public static void SetIAPGoldToday(int value) => SetStored("IAPGoldToday", value);

    public static int GetEventPackBought(int pack) => GetEncoded($"NumEventPack{GAMESTATE.nameEvent}{pack}");

    public static void AddEventPackBought(int pack) =>
        SetEncoded($"NumEventPack{GAMESTATE.nameEvent}{pack}", GetEventPackBought(pack) + 1);

    public static int GetPackBought(int pack) => GetEncoded("ZSB" + pack);

    public static void SetPackBought(int pack, int value) => SetEncoded("ZSB" + pack, value);

    public static int GetNumVideoZorvane(int kind) => GetEncoded("NVZ" + kind);

    public static void AddNumVideoZorvane(int kind) =>
        SetEncoded("NVZ" + kind, GetNumVideoZorvane(kind).AddSaturated(1));

    public static void ResetNumVideoZorvane(int kind) => SetEncoded("NVZ" + kind, 0);

    public static int GetRemainHunterToday(int pack) => GetEncoded("RHS" + pack);

    public static void AddRemainHunterToday(int pack) =>
        SetEncoded("RHS" + pack, GetRemainHunterToday(pack).AddSaturated(1));

    public static void ResetRemainHunterToday(int pack) => SetEncoded("RHS" + pack, 0);

    public static int GetRemainStoneEventToday(int pack) => GetEncoded("MISE" + pack);

    public static void AddRemainStoneEventToday(int pack) =>
        SetEncoded("MISE" + pack, GetRemainStoneEventToday(pack).AddSaturated(1));

    public static void ResetRemainStoneEventToday(int pack) => SetEncoded("MISE" + pack, 0);

    public static int GetCountDayClaimed() => GetEncoded("SP3D");

    public static void CountDayClaimed() => SetEncoded("SP3D", GetCountDayClaimed() + 1);

    public static void SetPvPX2Bought(int value) => SetEncoded("PVPSALEWINB", value);

    public static void SetPvPZeroBought(int value) => SetEncoded("PVPSALELOSEB", value);

    static string PilotMonthKey => $"MSPL{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";

    public static int GetPilotMonthly() => MGEncryptedData.GetInt(PilotMonthKey);

    public static void SetPilotMonthly(int value) => MGEncryptedData.SetInt(PilotMonthKey, value);

    /// <summary>Returns 1 if wins count double, 2 if defeats cost nothing, and 0 if the offer is not active.</summary>
    public static int PVPSaleActive(bool won)
    {
        (string bought, string end, int offer) = won
            ? ("PVPSALEWINB", "PVPSALEWIN", 1)
            : ("PVPSALELOSEB", "PVPSALELOSE", 2);
        if (GetEncoded(bought) != 1)
            return 0;
        if (ReadTimestamp(end, TrustedTime.Instance.Now) > TrustedTime.Instance.Now)
            return offer;
        SetEncoded(bought, 0);
        return 0;
    }
}
