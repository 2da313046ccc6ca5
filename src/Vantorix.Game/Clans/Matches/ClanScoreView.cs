namespace Vantorix.Game;

/// <summary>Shows two clans and the score between them.</summary>
public sealed class ClanScoreView : Component
{
    public Image own = null!;
    public Image other = null!;
    public Text txtOwn = null!;
    public Text txtOther = null!;
    public Text txtScore = null!;

    string shown = "";

    public void Show(ClanPvPMatch match)
    {
        own.Sprite = ClanHomeManager.Emblem(match.clanAvatar);
        other.Sprite = ClanHomeManager.Emblem(match.opClanAvatar);
        txtOwn.Value = Text.Escape(match.clanName);
        txtOther.Value = Text.Escape(match.opClanName);
        string score = $"{match.wins} : {match.opWins}";
        if (shown != "" && score != shown)
        {
            txtScore.Transform.LocalScale = new Vector2(1.6f);
            txtScore.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).Unscaled();
            SoundManager.Instance.PlaySoundUI("match-full", isOneShot: true);
        }
        txtScore.Value = score;
        shown = score;
        other.OpenOnTap(() => UIClanInfo.Visit(match.opClanId));
    }
}
