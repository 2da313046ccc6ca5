namespace Vantorix.Game;

/// <summary>
/// The result of a month: the points of the clan, the clan gold that all members get for them, and the share of this
/// player. Earlier months are listed below.
/// </summary>
public sealed class ClanMonthlyRewardPopup : SingletonPopup<ClanMonthlyRewardPopup>
{
    const string SeenKey = "ClanMonthSeen";
    const int MonthsPerYear = 12;
    const int MaxEarlierMonths = 3;

    public Image EmblemImage = null!;
    public Text ClanNameText = null!;
    public Text ClanPointsText = null!;
    public Text OwnShareText = null!;
    public Text DescriptionText = null!;
    public Text EarlierMonthsText = null!;

    public static bool IsUnseen(ClanMonthReward reward) => SaveData.GetInt(SeenKey) != reward.Month;

    public void Show(ClanInfo clan, ClanMonthReward reward, IReadOnlyList<ClanMonthReward> earlier)
    {
        EmblemImage.Sprite = ClanScreen.GetEmblemSprite(clan.Emblem);
        ClanNameText.Value = Text.Escape(clan.Name);
        ClanPointsText.Value = FormatNumber(clan.Points);
        OwnShareText.Value = FormatNumber(reward.ClanGold);
        DescriptionText.Value = Localize(
            "clan_monthly_reward_about",
            FormatNumber(reward.TotalClanGold),
            FormatNumber(Math.Max(0.1, 100 * reward.Share), "0.#"),
            FormatNumber(reward.ClanGold)
        );
        IEnumerable<string> earlierLines = earlier.Take(MaxEarlierMonths).Select(FormatMonthLine);
        EarlierMonthsText.Value =
            earlier.Count == 0 ? "" : Localize("clan_monthly_reward_earlier") + "\n" + string.Join('\n', earlierLines);
        SaveData.SetInt(SeenKey, reward.Month);
        SaveData.Save();
        ShowOnTop();
    }

    static string FormatMonthLine(ClanMonthReward reward)
    {
        // The server counts months from year 0 on.
        int month = (reward.Month - 1) % MonthsPerYear + 1;
        int year = (reward.Month - 1) / MonthsPerYear;
        return $"{month}/{year}   <color=#FFE08A>+{FormatNumber(reward.ClanGold)}</color>";
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
