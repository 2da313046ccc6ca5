namespace Vantorix.Game;

/// <summary>Card of a waiting player, with the avatar. Tapping it opens the profile.</summary>
public sealed class RacerCard : Component
{
    static readonly Color OwnNameColour = Color.FromHex("#FFE08A");

    public Image Avatar = null!;
    public GameObject LeaderMark = null!;
    public GameObject WaitingMark = null!;
    public GameObject PlayerPanel = null!;

    /// <summary>Null on the small cards of large races.</summary>
    public Text? NameText;
    public Image? Flag;

    string playerId = "";
    bool isOwn;

    public void Show(SurvivalRacer? racer, bool isMe)
    {
        bool isNew = racer != null && racer.PlayerId != playerId;
        playerId = racer?.PlayerId ?? "";
        isOwn = isMe;
        WaitingMark.SetActive(racer == null);
        PlayerPanel.SetActive(racer != null);
        if (racer == null)
            return;
        LeaderMark.SetActive(racer.IsSquadLeader);
        if (!isNew)
            return;
        Avatar.Sprite = Avatars.PictureOf(racer.Avatar);
        if (NameText != null)
        {
            NameText.Value = Text.Escape(racer.Name);
            NameText.Color = isMe ? OwnNameColour : Color.White;
        }
        if (Flag != null)
            Countries.ShowFlag(Flag, racer.CountryCode);
        AnimatePlayerIn();
    }

    void AnimatePlayerIn()
    {
        const float PopSeconds = 0.25f;
        Transform view = this.PlayerPanel.Transform;
        view.LocalScale = new Vector2(0.2f);
        view.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
    }

    public void ClickAvatar()
    {
        if (playerId != "" && (!isOwn || Scenes.Active == SurvivalRace.LobbyScene))
            ProfileBehaviour.OpenPlayerCard(isOwn ? GameState.PlayerId : playerId);
    }
}
