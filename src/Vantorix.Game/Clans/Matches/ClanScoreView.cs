/*
 * Fills in both clans and their score from one battle. ClanPvPManager calls Show at each redraw,
 * even when only a tab was switched, so lastScore is kept to tell a new result from a repeated
 * one.
 */
namespace Vantorix.Game;

/// <summary>Shows two clans and the score between them.</summary>
public sealed class ClanScoreView : Component
{
    public Image OwnEmblem = null!;
    public Image OpponentEmblem = null!;
    public Text OwnNameText = null!;
    public Text OpponentNameText = null!;
    public Text ScoreText = null!;

    string lastScore = "";

    public void Show(ClanBattleInfo battle)
    {
        OwnEmblem.Sprite = ClanScreen.GetEmblemSprite(battle.ClanEmblem);
        OpponentEmblem.Sprite = ClanScreen.GetEmblemSprite(battle.OpponentEmblem);
        OwnNameText.Value = Text.Escape(battle.ClanName);
        OpponentNameText.Value = Text.Escape(battle.OpponentName);
        string score = $"{battle.Wins} : {battle.OpponentWins}";
        // The first score appears without an effect, because lastScore is still empty. After "2 :
        // 1", a "3 : 1" pops up and plays the sound, but a second "3 : 1" does not.
        if (lastScore != "" && score != lastScore)
        {
            ScoreText.Transform.LocalScale = new Vector2(1.6f);
            ScoreText.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).RunWhilePaused();
            SoundManager.Instance.PlayInterfaceSound("match-full", isOneShot: true);
        }
        ScoreText.Value = score;
        lastScore = score;
        OpponentEmblem.OpenOnClick(() => ClanInfoPopup.OpenClan(battle.OpponentId));
    }
}
