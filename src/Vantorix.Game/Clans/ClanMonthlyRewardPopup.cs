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
        EmblemImage.Sprite = ClanScreen.EmblemSprite(clan.Emblem);
        ClanNameText.Value = Text.Escape(clan.Name);
        ClanPointsText.Value = Number(clan.Points);
        OwnShareText.Value = Number(reward.ClanGold);
        DescriptionText.Value = Localize(
            "clan_month_text",
            Number(reward.TotalClanGold),
            Number(Math.Max(0.1, 100 * reward.Share), "0.#"),
            Number(reward.ClanGold)
        );
        IEnumerable<string> earlierLines = earlier.Take(MaxEarlierMonths).Select(MonthLine);
        EarlierMonthsText.Value =
            earlier.Count == 0 ? "" : Localize("clan_month_earlier") + "\n" + string.Join('\n', earlierLines);
        SaveData.SetInt(SeenKey, reward.Month);
        SaveData.Save();
        ShowOnTop();
    }

    static string MonthLine(ClanMonthReward reward)
    {
        // The server counts months from year 0 on.
        int month = (reward.Month - 1) % MonthsPerYear + 1;
        int year = (reward.Month - 1) / MonthsPerYear;
        return $"{month}/{year}   <color=#FFE08A>+{Number(reward.ClanGold)}</color>";
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
