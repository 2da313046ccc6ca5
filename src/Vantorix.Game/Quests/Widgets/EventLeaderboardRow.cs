namespace Vantorix.Game;

/// <summary>A player on the event leaderboard: rank, flag, name, levels won and coins.</summary>
public sealed class EventLeaderboardRow : Component
{
    const int HighestVipIcon = 12;

    public Image Background = null!;
    public Image Medal = null!;
    public Image Flag = null!;
    public Image AvatarImage = null!;
    public Image VipIcon = null!;
    public Text RankText = null!;
    public Text NameText = null!;
    public Text WonLevelsText = null!;
    public Text CoinsText = null!;

    /// <param name="place">Place on the leaderboard; 0 if the player has none.</param>
    /// <param name="isOwn">Whether this is the player who uses the device.</param>
    public void Show(int place, EventScore player, bool isOwn)
    {
        Background.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        RankingPlace.Show(place, Medal, RankText);
        Countries.ShowFlag(Flag, player.CountryCode);
        Avatars.ShowAvatar(AvatarImage, player.PlayerId, player.Avatar);
        VipIcon.GameObject.SetActive(player.VipLevel > 0);
        VipIcon.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(player.VipLevel, 0, HighestVipIcon)}");
        this.OpenOnClick(player.PlayerId);
        NameText.Value = Text.Escape(player.Name);
        WonLevelsText.Value = $"{player.CompletedLevels}/{EventProgress.LevelCount}";
        CoinsText.Value = FormatNumber(player.Coins);
    }
}
