namespace Vantorix.Game;

/// <summary>Something that is free for watching videos. <paramref name="Watched"/> counts one and tells whether it pays now.</summary>
public sealed record ShopGift(string Title, PackGoods Goods, PlacementName Place, Func<bool> Watched)
{
    public Func<TimeSpan> Wait { get; init; } = static () => TimeSpan.Zero;
    public Func<string> Progress { get; init; } = static () => "";

    /// <summary>Which part of it is next, and how many there are. Only the last one pays.</summary>
    public Func<(int Next, int Of)?> Step { get; init; } = static () => null;
    public Func<bool> IsLeft { get; init; } = static () => true;

    /// <summary>How many there are today, where that is counted.</summary>
    public Func<int>? Left { get; init; }

    /// <summary>In one line: when there is more, or how much there is.</summary>
    public string Outlook => !IsLeft() ? UIOffer.TimeText(Now.Date.AddDays(1) - Now) : Wait() is var wait && wait > TimeSpan.Zero ? UIOffer.TimeText(wait) : Left != null ? Say("txt_remain_today", Left()) : "";

    static DateTime Now => TrustedTime.Instance.Now;

    public bool IsReady => Wait() <= TimeSpan.Zero && IsLeft();
}

/// <summary>The free shelves of the shop: gold twice an hour, two crystals a day, and crystals for a row of videos.</summary>
static class ShopGifts
{
    const string CrystalCooldown = "SVCC";
    const int GoldWait = 30, CrystalWait = 60, CrystalsADay = 2;

    /// <summary>How many videos each of the crystal packs takes a day; they give 1, 2 and 3 crystals.</summary>
    static readonly int[] VideosForPack = [1, 3, 5];

    static int CrystalsLeft => CrystalsADay - ItemManager.GetVideoRemainToday(0);

    /// <summary>Unless the server's owner has closed it.</summary>
    public static bool HasGold => ItemManager.on_off_free_gold == 1;

    public static bool IsGoldReady => HasGold && Until(GAMESTATE.SHOP_VIDEO_GOLD_CD) <= TimeSpan.Zero;

    public static int ReadyCrystals => Crystals.Count(static gift => gift.IsReady);

    public static ShopGift Gold => new("shop_free_gold", PackGoods.Parse("GOLD " + UIDialogBuyItem.GoldForVideo), PlacementName.FreeGold, static () => Begin(GAMESTATE.SHOP_VIDEO_GOLD_CD, GoldWait))
    {
        Wait = static () => Until(GAMESTATE.SHOP_VIDEO_GOLD_CD),
    };

    public static IReadOnlyList<ShopGift> Crystals => [OneCrystal, .. Enumerable.Range(0, VideosForPack.Length).Select(CrystalsFor)];

    static ShopGift OneCrystal => new("shop_free_crystal", PackGoods.Parse("CRYSTAL 1"), PlacementName.FreeCrystal, static () =>
    {
        ItemManager.AddVideoRemainToday(0);
        return Begin(CrystalCooldown, CrystalWait);
    })
    {
        Wait = static () => Until(CrystalCooldown),
        Progress = static () => $"{CrystalsLeft}/{CrystalsADay}",
        IsLeft = static () => CrystalsLeft > 0,
    };

    static ShopGift CrystalsFor(int pack) => new("shop_crystals_for_videos", PackGoods.Parse($"CRYSTAL {pack + 1}"), PlacementName.FreeCrystal, () =>
    {
        ItemManager.AddCrystalVideo(pack);
        return ItemManager.GetCrystalVideo(pack) == VideosForPack[pack];
    })
    {
        IsLeft = () => ItemManager.GetCrystalVideo(pack) < VideosForPack[pack],
    };

    public static TimeSpan Until(string key)
    {
        DateTime now = TrustedTime.Instance.Now;
        return ItemManager.ReadTimestamp(key, now) - now;
    }

    public static bool Begin(string key, double minutes)
    {
        ItemManager.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));
        return true;
    }
}
