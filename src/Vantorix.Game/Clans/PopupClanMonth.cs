/*
 * Presents a member's reward for one month together with the clan's points and a few earlier
 * rewards. IsNew tells callers whether that month differs from the last one shown, which Show
 * stores in the encrypted data.
 */
namespace Vantorix.Game;

/// <summary>The clan's result of the month, and the member's share of it.</summary>
public sealed class PopupClanMonth : SingletonPopup<PopupClanMonth>
{
    const string SeenKey = "ClanMonthSeen";

    public Image avatar = null!;
    public Text txtNameClan = null!;
    public Text txtPointClan = null!;
    public Text txtMyClanGold = null!;
    public Text txtDescription = null!;
    public Text txtEarlier = null!;

    /// <summary>
    /// Compares for difference, not for a later month, as only one month is stored.
    /// </summary>
    public static bool IsNew(MemberRewardHistory reward) => MGEncryptedData.GetInt(SeenKey) != reward.month;

    const int MonthsPerYear = 12;
    const int MaxEarlier = 3;

    /// <summary>Months are counted from year 0.</summary>
    static string LineOf(MemberRewardHistory reward)
    {
        // Subtracting 1 first keeps December in its own year: month 24 gives 23 % 12 + 1 = 12 and
        // 23 / 12 = 1, and month 25 gives 1/2.
        int month = (reward.month - 1) % MonthsPerYear + 1;
        int year = (reward.month - 1) / MonthsPerYear;
        return $"{month}/{year}   <color=#FFE08A>+{Number(reward.prize)}</color>";
    }

    public void Show(ClanInfo clan, MemberRewardHistory reward, IReadOnlyList<MemberRewardHistory> earlier)
    {
        avatar.Sprite = ClanHomeManager.Emblem(clan.avatar);
        txtNameClan.Value = Text.Escape(clan.name);
        txtPointClan.Value = Number(clan.clanPoint);
        txtMyClanGold.Value = Number(reward.prize);
        // The rate is a fraction: 0.125 reads as 12.5. Tiny shares are raised to 0.1 so that they
        // do not read as 0.
        txtDescription.Value = Localize(
            "clan_month_text",
            Number(reward.total),
            Number(Math.Max(0.1, 100 * reward.rate), "0.#"),
            Number(reward.prize)
        );
        // Takes the first three in the order of the caller, without sorting.
        IEnumerable<string> earlierLines = earlier.Take(MaxEarlier).Select(LineOf);
        txtEarlier.Value =
            earlier.Count == 0 ? "" : Localize("clan_month_earlier") + "\n" + string.Join('\n', earlierLines);
        // Stored on showing, not on closing, so IsNew is false for this month from here on.
        MGEncryptedData.SetInt(SeenKey, reward.month);
        MGEncryptedData.Save(false);
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
