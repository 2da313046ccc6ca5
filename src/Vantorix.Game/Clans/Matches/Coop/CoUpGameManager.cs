using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The friend in a co-op battle: the ship at its last reported position, and messages about the connection.
/// </summary>
public sealed class CoUpGameManager : Component, IBackStep
{
    /// <summary>Seconds between two reports of the own position.</summary>
    const float ReportInterval = 0.1f;

    /// <summary>Smaller than the player's own ship, so that nobody confuses them.</summary>
    const float FriendScale = 0.8f;

    const float FollowSpeed = 12;
    const float NoticeSeconds = 2;
    const float ExitDelay = 2.5f;

    public GameObject notiText = null!;
    public Text txtNoti = null!;

    GameObject? friend;
    CoopPlace? shown;
    bool isOver,
        wasFriendHere;

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    protected override void Start()
    {
        if (CoUpRoomEventManager.Current is not { } room)
            return;
        ShowNotice("clan_waiting");
        room.Started.Add(Ready);
        InvokeRepeating(nameof(SendPosition), ReportInterval, ReportInterval, unscaled: true);
    }

    protected override void OnDestroy() => CoUpRoomEventManager.Current?.Started.Remove(Ready);

    void ShowNotice(string text)
    {
        CancelInvoke(nameof(HideNotice));
        txtNoti.Value = Localize(text);
        notiText.SetActive(true);
    }

    void Ready()
    {
        ShowNotice("match_all_here");
        Invoke(nameof(HideNotice), NoticeSeconds, unscaled: true);
    }

    void HideNotice() => notiText.SetActive(false);

    void SendPosition()
    {
        if (!Player.instanceExists || isOver)
            return;
        Vector2 at = Player.Instance.Transform.Position;
        int ship = PlayerController.Instance.typeBull;
        CoUpRoomEventManager.Current?.SendPosition(
            new(MathF.Round(at.X, 2), MathF.Round(at.Y, 2), ship + 1, RoomManager.GetShipSkinIndex(ship))
        );
    }

    protected override void Update()
    {
        if (CoUpRoomEventManager.Current is not { } room)
            return;
        ShowFriend(room.FriendState);
        if (isOver || PvPGameManager.playerData.life > 0)
            return;
        isOver = true;
        GameManager.Instance.EndMatch(MatchOutcome.Lost);
        Invoke(room.Leave, ExitDelay, unscaled: true);
    }

    void ShowFriend(CoopPlace? place)
    {
        if (wasFriendHere && place == null)
            ShowNotice("txt_disconnected");
        wasFriendHere = place != null;
        if (place == null || (shown != null && (place.ship, place.skin) != (shown.ship, shown.skin)))
        {
            friend?.Destroy();
            friend = null;
        }
        shown = place;
        if (place == null)
            return;
        Vector2 at = new(place.x, place.y);
        friend ??= Create(place, at);
        // Turns ten positions a second into a smooth movement.
        friend.Transform.Position = Vector2.Lerp(
            friend.Transform.Position,
            at,
            Math.Min(1, FollowSpeed * Time.UnscaledDelta)
        );
    }

    static GameObject Create(CoopPlace place, Vector2 at)
    {
        int ship = Math.Clamp(place.ship, 1, GameNumbers.MAX_SHIP);
        int skin = Math.Clamp(place.skin, 0, MGShipSkinController.SkinCount - 1);
        GameObject thing = Templates.Create($"{MGShipSkinController.SKIN_PATH}{ship}/{skin}", at);
        thing.Get<MGShipSkin>()!.shipIndex = ship - 1;
        thing.Transform.LocalScale = new Vector2(FriendScale);
        return thing;
    }

    bool IBackStep.GoBack()
    {
        if (CoUpRoomEventManager.Current is not { } room)
            return false;
        if (!PopupManager.Instance.CloseTop())
            DialogConfirm.Instance.Show(Localize("coop_leave_ask"), room.Leave);
        return true;
    }
}
