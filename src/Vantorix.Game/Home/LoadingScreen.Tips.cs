using System.Globalization;

namespace Vantorix.Game;

// The tip on the loading screen of a battle. Beginners get none.
public partial class LoadingScreen
{
    const int NumberOfTips = 78;
    const int LastLevelWithoutTips = 5;
    const string ShownTipsKey = "TipCount";
    const string TipTextKey = "txt_tip";

    public GameObject? TipPanel;
    public Image? TipImage;
    public Text? TipText;

    void ShowTipOrBoss()
    {
        // Tips become more frequent with each day.
        int tipPercent = Math.Min(20 + 10 * PlayHistory.GetDaysPlayed(), 90);
        bool showsTip =
            ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutTips && GameRandom.Range(0, 100) < tipPercent;
        bool hasBossAhead = Mode == BattleMode.Campaign && BattleManager.PlayedLevel > 1 && !GameSession.IsMission;
        bool showsBoss = !showsTip && hasBossAhead;
        TipPanel?.SetActive(showsTip || showsBoss);
        if (showsBoss)
            ShowBossAhead();
        if (!showsTip)
            return;
        int number = DrawNextTip();
        TipText!.Value = Localize(TipTextKey + number.ToString(CultureInfo.InvariantCulture));
        TipImage!.Sprite = Sprite.Load($"tips/tip-{PictureByTip[number - 1]:00}");
    }

    /// <summary>Shows the next boss of the campaign instead of a tip.</summary>
    void ShowBossAhead()
    {
        int boss = (BattleManager.PlayedLevel + BossRecord.LevelsPerBoss - 1) / BossRecord.LevelsPerBoss;
        LocalizationManager texts = LocalizationManager.Instance;
        TipImage!.Sprite = BossBook.PortraitOf(boss);
        TipImage.KeepAspect = true;
        TipText!.Value = texts.GetText("battle_boss_ahead", BossBook.NameOf(boss), BossRecord.LevelsPerBoss * boss);
    }

    /// <summary>
    /// Returns the number of the next tip: each one once in the order for new players, then random ones.
    /// </summary>
    static int DrawNextTip()
    {
        int count = SaveData.GetInt(ShownTipsKey) + 1;
        if (count > NumberOfTips)
            return GameRandom.Range(1, NumberOfTips + 1);
        SaveData.SetInt(ShownTipsKey, count);
        return Array.IndexOf(orderForNewPlayers, count) + 1;
    }

    /// <summary>For each tip, its place in the order in which new players see them.</summary>
    static readonly int[] orderForNewPlayers =
    [
        4,
        3,
        11,
        40,
        12,
        39,
        14,
        41,
        23,
        16,
        17,
        18,
        67,
        42,
        21,
        57,
        15,
        24,
        46,
        70,
        43,
        44,
        45,
        52,
        38,
        56,
        47,
        1,
        2,
        9,
        48,
        6,
        7,
        50,
        59,
        13,
        35,
        49,
        58,
        8,
        51,
        33,
        60,
        53,
        31,
        30,
        28,
        29,
        10,
        68,
        69,
        27,
        5,
        54,
        37,
        55,
        22,
        34,
        36,
        26,
        32,
        61,
        62,
        20,
        63,
        64,
        19,
        65,
        78,
        66,
        71,
        72,
        73,
        74,
        75,
        76,
        77,
        25,
    ];

    /// <summary>For each tip, the number of its picture.</summary>
    static readonly int[] PictureByTip =
    [
        3,
        2,
        2,
        1,
        9,
        3,
        5,
        9,
        8,
        1,
        1,
        3,
        4,
        6,
        2,
        9,
        4,
        5,
        7,
        8,
        10,
        11,
        12,
        1,
        6,
        3,
        9,
        1,
        2,
        9,
        8,
        6,
        5,
        1,
        4,
        12,
        11,
        7,
        10,
        9,
        1,
        1,
        3,
        2,
        3,
        8,
        9,
        1,
        6,
        6,
        5,
        7,
        4,
        4,
        9,
        12,
        11,
        10,
        1,
        8,
        2,
        3,
        6,
        9,
        3,
        7,
        5,
        8,
        12,
        11,
        10,
        1,
        6,
        9,
        4,
        3,
        1,
        1,
    ];
}
