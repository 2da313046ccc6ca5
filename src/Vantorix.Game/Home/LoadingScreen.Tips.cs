using System.Globalization;

namespace Vantorix.Game;

// The tip on the loading screen of a battle. Beginners get none.
public partial class LoadingScreen
{
    const int LastLevelWithoutTips = 5;
    const string ShownTipsKey = "TipCount";
    const string TipTextKey = "tip_";

    public GameObject? TipPanel;
    public Image? TipImage;
    public Text? TipText;

    void ShowTipOrBoss()
    {
        // Tips become more frequent with each day.
        int tipPercent = Math.Min(20 + 10 * PlayHistory.GetDaysPlayed(), 90);
        bool showsTip =
            ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutTips && GameRandom.Range(0, 100) < tipPercent;
        int boss = (CurrentBattle.Level + BossRecord.LevelsPerBoss - 1) / BossRecord.LevelsPerBoss;
        // Other modes have no campaign level, and in the first one, the boss is still too far away.
        bool showsBoss = !showsTip && Mode.CampaignLevel > 1 && boss <= GameNumbers.BossCount;
        TipPanel?.SetActive(showsTip || showsBoss);
        if (showsBoss)
            ShowBossAhead(boss);
        if (!showsTip)
            return;
        int number = PickNextTip();
        TipText!.Value = Localize(TipTextKey + number.ToString(CultureInfo.InvariantCulture));
        TipImage!.Sprite = Sprite.Load($"tips/tip-{GetPictureNumber(number):00}");
    }

    /// <summary>Shows the next boss of the campaign instead of a tip.</summary>
    void ShowBossAhead(int boss)
    {
        LocalizationManager texts = LocalizationManager.Instance;
        TipImage!.Sprite = BossCatalog.GetPortrait(boss);
        TipImage.KeepAspect = true;
        TipText!.Value = texts.GetText("battle_boss_ahead", BossCatalog.GetName(boss), BossRecord.LevelsPerBoss * boss);
    }

    /// <summary>
    /// Returns the number of the next tip: each one once in the order for new players, then random ones.
    /// </summary>
    static int PickNextTip()
    {
        int shownCount = SaveData.GetInt(ShownTipsKey);
        if (shownCount >= TipsForNewPlayers.Length)
            return GameRandom.Range(1, TipsForNewPlayers.Length + 1);
        SaveData.SetInt(ShownTipsKey, shownCount + 1);
        return TipsForNewPlayers[shownCount];
    }

    /// <summary>Returns the number of the picture that belongs to a tip.</summary>
    static int GetPictureNumber(int tip) => Array.FindIndex(TipsByPicture, tips => tips.Contains(tip)) + 1;

    /// <summary>All tips, in the order in which new players see them.</summary>
    static readonly int[] TipsForNewPlayers =
    [
        .. new[] { 28, 29, 2, 1, 53, 32, 33, 40, 30, 49, 3, 5, 36, 7, 17, 10, 11, 12, 67, 64 },
        .. new[] { 15, 57, 9, 18, 78, 60, 52, 47, 48, 46, 45, 61, 42, 58, 37, 59, 55, 25, 6, 4 },
        .. new[] { 8, 14, 21, 22, 23, 19, 27, 31, 38, 34, 41, 24, 44, 54, 56, 26, 16, 39, 35, 43 },
        .. new[] { 62, 63, 65, 66, 68, 70, 13, 50, 51, 20, 71, 72, 73, 74, 75, 76, 77, 69 },
    ];

    /// <summary>The tips that share each picture, from picture 1.</summary>
    static readonly int[][] TipsByPicture =
    [
        [4, 10, 11, 24, 28, 34, 41, 42, 48, 59, 72, 77, 78],
        [2, 3, 15, 29, 44, 61],
        [1, 6, 12, 26, 43, 45, 62, 65, 76],
        [13, 17, 35, 53, 54, 75],
        [7, 18, 33, 51, 67],
        [14, 25, 32, 49, 50, 63, 73],
        [19, 38, 52, 66],
        [9, 20, 31, 46, 60, 68],
        [5, 8, 16, 27, 30, 40, 47, 55, 64, 74],
        [21, 39, 58, 71],
        [22, 37, 57, 70],
        [23, 36, 56, 69],
    ];
}
