namespace Vantorix.Game;

// Counts how often offers were shown, accepted and bought.
public partial class ItemManager
{
    public static int GetDaySaleNew() => Kept("CountDaySaleNew");
    public static void SetDaySaleNew(int value) => Keep("CountDaySaleNew", value);
    public static void AddDaySaleNew() => SetDaySaleNew(GetDaySaleNew() + 1);
    public static int GetDaySaleItem(int day) => Kept("CurrentSaleItem" + day);
    public static void SetDaySaleItem(int day, int pack) => Keep("CurrentSaleItem" + day, pack);
    public static int GetPackShipShowed(int pack) => Kept("PackShipShowed" + pack);
    public static void SetPackShipShowed(int pack) => Keep("PackShipShowed" + pack, 1);

    public static void ResetCountSaleShow(SalePackType pack) => Keep("CountSaleShow" + (int)pack, 0);
    public static void ResetCountNotSaleShow(SalePackType pack) => Keep("CountNotSaleShow" + (int)pack, 0);
    public static int GetCountShowSub(int type) => Kept("CountShowSub" + type);
    public static void SetCountShowSub(int type, int value) => Keep("CountShowSub" + type, value);
    public static int GetSubEvent() => Coded("SubBigEvent" + GAMESTATE.nameEvent);
    public static void SetSubEvent(int value) => Code("SubBigEvent" + GAMESTATE.nameEvent, value);

    public static int GetSaleBoughtToday() => Coded("SALEPBT");
    public static void AddSaleBoughtToday(int value) => Code("SALEPBT", GetSaleBoughtToday().AddSaturated(value));
    public static void ResetSaleBoughtToday() => Code("SALEPBT", 0);
    public static int GetBestSaleBoughtToday() => Coded("BSPBT");
    public static void AddBestSaleBoughtToday(int value) => Code("BSPBT", GetBestSaleBoughtToday().AddSaturated(value));
    public static void ResetBestSaleBoughtToday() => Code("BSPBT", 0);
    public static int GetShopPackBought(int pack) => Coded("SPBT" + pack);
    public static void SetShopPackBought(int pack, int value) => Code("SPBT" + pack, value);
    public static int GetIAPGoldToday() => Kept("IAPGoldToday");
    public static void SetIAPGoldToday(int value) => Keep("IAPGoldToday", value);
    public static int GetEventPackBought(int pack) => Coded($"NumEventPack{GAMESTATE.nameEvent}{pack}");
    public static void AddEventPackBought(int pack) => Code($"NumEventPack{GAMESTATE.nameEvent}{pack}", GetEventPackBought(pack) + 1);
    public static int GetPackBought(int pack) => Coded("ZSB" + pack);
    public static void SetPackBought(int pack, int value) => Code("ZSB" + pack, value);
    public static int GetNumVideoZorvane(int kind) => Coded("NVZ" + kind);
    public static void AddNumVideoZorvane(int kind) => Code("NVZ" + kind, GetNumVideoZorvane(kind).AddSaturated(1));
    public static void ResetNumVideoZorvane(int kind) => Code("NVZ" + kind, 0);
    public static int GetRemainHunterToday(int pack) => Coded("RHS" + pack);
    public static void AddRemainHunterToday(int pack) => Code("RHS" + pack, GetRemainHunterToday(pack).AddSaturated(1));
    public static void ResetRemainHunterToday(int pack) => Code("RHS" + pack, 0);
    public static int GetRemainStoneEventToday(int pack) => Coded("MISE" + pack);
    public static void AddRemainStoneEventToday(int pack) => Code("MISE" + pack, GetRemainStoneEventToday(pack).AddSaturated(1));
    public static void ResetRemainStoneEventToday(int pack) => Code("MISE" + pack, 0);
    public static int GetCountDayClaimed() => Coded("SP3D");
    public static void CountDayClaimed() => Code("SP3D", GetCountDayClaimed() + 1);
    public static void SetPvPX2Bought(int value) => Code("PVPSALEWINB", value);
    public static void SetPvPZeroBought(int value) => Code("PVPSALELOSEB", value);

    static string PilotMonthKey => $"MSPL{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";
    public static int GetPilotMonthly() => MGEncryptedData.GetInt(PilotMonthKey);
    public static void SetPilotMonthly(int value) => MGEncryptedData.SetInt(PilotMonthKey, value);

    /// <summary>Returns 1 if wins count double, 2 if defeats cost nothing, and 0 if the offer is not active.</summary>
    public static int PVPSaleActive(bool won)
    {
        (string bought, string end, int offer) = won ? ("PVPSALEWINB", "PVPSALEWIN", 1) : ("PVPSALELOSEB", "PVPSALELOSE", 2);
        if (Coded(bought) != 1)
            return 0;
        if (ReadTimestamp(end, TrustedTime.Instance.Now) > TrustedTime.Instance.Now)
            return offer;
        Code(bought, 0);
        return 0;
    }
}
