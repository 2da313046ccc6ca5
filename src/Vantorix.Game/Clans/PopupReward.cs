/*
 * Shows a clan's result for one month and remembers that month as seen. IsNew compares the stored
 * month with the reward's, so it turns false for that month once Show has run.
 */
namespace Vantorix.Game;

/// <summary>What the month has brought the clan, and the member's own part of it.</summary>
public sealed class PopupReward : SingletonPopup<PopupReward>
{
    const string SeenKey = "ClanMonthSeen";

    public Image avatar = null!;
    public Text txtNameClan = null!, txtMyClanGold = null!, txtDescription = null!;

    /// <summary>
    /// Any month other than the stored one counts as new, an earlier one too.
    /// </summary>
    public static bool IsNew(MemberRewardHistory reward) => MGEncryptedData.GetInt(SeenKey) != reward.month;

    public void Show(ClanInfo clan, MemberRewardHistory reward)
    {
        avatar.Sprite = ClanHomeManager.Emblem(clan.avatar);
        txtNameClan.Value = Text.Escape(clan.name);
        txtMyClanGold.Value = Number(reward.prize);
        // The rate is a fraction: 0.05 is shown as 5.
        txtDescription.Value = Say("clan_month_text", Number(reward.total), Number(100 * reward.rate), Number(reward.prize));
        MGEncryptedData.SetInt(SeenKey, reward.month);
        MGEncryptedData.Save(false);
        Show(null, true, null);
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
