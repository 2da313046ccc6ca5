namespace Vantorix.Game;

/// <summary>Card of a waiting player, with the avatar. Tapping it opens the profile.</summary>
public sealed class RacerCard : Component
{
    static readonly Color OwnNameColor = Color.FromHex("#FFE08A");

    public Image Avatar = null!;
    public GameObject LeaderMark = null!;
    public GameObject WaitingMark = null!;
    public GameObject PlayerPanel = null!;

    // The small cards of large races have neither name nor flag.
    public Text? NameText;
    public Image? Flag;

    string playerId = "";

    /// <summary>Whether this is the card of the player who is looking at it.</summary>
    bool isOwn;

    /// <param name="racer">Null if the place is still free.</param>
    public void Show(RacerInfo? racer, bool isOwn)
    {
        bool isNewRacer = racer != null && racer.PlayerId != playerId;
        playerId = racer?.PlayerId ?? "";
        this.isOwn = isOwn;
        WaitingMark.SetActive(racer == null);
        PlayerPanel.SetActive(racer != null);
        if (racer == null)
            return;
        LeaderMark.SetActive(racer.IsSquadLeader);
        if (!isNewRacer)
            return;
        Avatar.Sprite = Avatars.GetPicture(racer.Avatar);
        if (NameText != null)
        {
            NameText.Value = Text.Escape(racer.Name);
            NameText.Color = isOwn ? OwnNameColor : Color.White;
        }
        if (Flag != null)
            Countries.ShowFlag(Flag, racer.CountryCode);
        AnimatePlayerIn();
    }

    void AnimatePlayerIn()
    {
        const float PopSeconds = 0.25f;
        PlayerPanel.Transform.LocalScale = new Vector2(0.2f);
        PlayerPanel.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
    }

    public void ClickAvatar()
    {
        if (playerId == "")
            return;
        if (!isOwn)
            PlayerCardLoader.OpenCard(playerId);
        else if (Scenes.ActiveName == SurvivalRace.LobbyScene)
            PlayerCardLoader.OpenCard(PlayerSession.PlayerId);
    }
}
