/*
 * Turns one ClanBattleFight into a row with the own clan's player on the left and the opponent on
 * the right; the result popup and the battle screen run Show for each fight through their list's
 * Fill.
 */
namespace Vantorix.Game;

/// <summary>A finished fight and its winner.</summary>
public sealed class ClanFightRow : Component
{
    static readonly Color WonColor = Color.FromHex("#8DF2AE");
    static readonly Color LostColor = Color.FromHex("#FF9A9A");

    public Image OwnAvatar = null!;
    public Image OpponentAvatar = null!;
    public Text OwnNameText = null!;
    public Text OpponentNameText = null!;
    public Text ScoreText = null!;

    public void Show(ClanBattleFight fight)
    {
        OwnAvatar.Sprite = Avatars.GetPicture(fight.PlayerAvatar);
        OpponentAvatar.Sprite = Avatars.GetPicture(fight.OpponentAvatar);
        OwnNameText.Value = RankingRow.GetDisplayName(fight.PlayerName);
        OpponentNameText.Value = RankingRow.GetDisplayName(fight.OpponentName);
        // HasWon is from the own player's side, so a win reads "1 : 0" and anything else "0 : 1";
        // a draw has no form here.
        ScoreText.Value = fight.HasWon ? "1 : 0" : "0 : 1";
        ScoreText.Color = fight.HasWon ? WonColor : LostColor;
        OwnAvatar.OpenOnClick(fight.PlayerId, PlayerCardPlace.OwnClan);
        OpponentAvatar.OpenOnClick(fight.OpponentPlayerId, PlayerCardPlace.OtherClan);
    }
}
