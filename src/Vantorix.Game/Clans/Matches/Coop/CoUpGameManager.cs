/*
 * Runs the friend's side of a co-op battle and ends the battle when the player's own lives are
 * gone. Start subscribes to the room and begins the repeated reports, in which SendPosition passes
 * the own place to the room. Update goes the other way: it reads the friend's last place from the
 * room each frame, and ShowFriend creates, moves or removes the ship to match. Without a current
 * room, no method here reports, draws or ends anything.
 */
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
    /// <summary>
    /// The place drawn last, kept to detect a change of ship or skin. It is null whenever no friend
    /// is drawn.
    /// </summary>
    CoopPlace? shown;
    bool isOver;
    /// <summary>
    /// Makes the disconnect notice appear once, when a known place disappears, and not while the
    /// friend has yet to report.
    /// </summary>
    bool wasFriendHere;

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
        // A hide that is still pending from an earlier notice would cut this one short: a text
        // shown 1.5 seconds after the start notice would vanish after half a second.
        CancelInvoke(nameof(HideNotice));
        txtNoti.Value = Localize(text);
        notiText.SetActive(true);
    }

    void Ready()
    {
        ShowNotice("match_all_here");
        // Must follow ShowNotice, which cancels pending hides.
        Invoke(nameof(HideNotice), NoticeSeconds, unscaled: true);
    }

    void HideNotice() => notiText.SetActive(false);

    void SendPosition()
    {
        if (!Player.instanceExists || isOver)
            return;
        Vector2 position = Player.Instance.Transform.Position;
        // Counts from 0, while the message counts from 1: index 2 is sent as ship 3, and Create
        // turns it back into index 2.
        int shipIndex = PlayerController.Instance.typeBull;
        CoopPlace place = new(
            MathF.Round(position.X, 2),
            MathF.Round(position.Y, 2),
            shipIndex + 1,
            RoomManager.GetShipSkinIndex(shipIndex)
        );
        CoUpRoomEventManager.Current?.SendPosition(place);
    }

    protected override void Update()
    {
        if (CoUpRoomEventManager.Current is not { } room)
            return;
        // Comes before the check for the end, so the friend keeps moving during the exit delay.
        ShowFriend(room.FriendState);
        if (isOver || PvPGameManager.playerData.life > 0)
            return;
        // Set first, so that later frames neither end the match again nor schedule a second
        // departure.
        isOver = true;
        GameManager.Instance.EndMatch(MatchOutcome.Lost);
        Invoke(room.Leave, ExitDelay, unscaled: true);
    }

    void ShowFriend(CoopPlace? place)
    {
        if (wasFriendHere && place == null)
            ShowNotice("txt_disconnected");
        wasFriendHere = place != null;
        // Compares only the look, because the position differs in most reports and must not cause
        // a new ship.
        bool hasChangedShip = shown != null && place != null && (place.ship != shown.ship || place.skin != shown.skin);
        if (place == null || hasChangedShip)
        {
            friend?.Destroy();
            friend = null;
        }
        shown = place;
        if (place == null)
            return;
        Vector2 position = new(place.x, place.y);
        friend ??= Create(place, position);
        // Turns ten positions a second into a smooth movement.
        float step = Math.Min(1, FollowSpeed * Time.UnscaledDelta);
        // At 60 frames a second the step is 12 / 60 = 0.2, a fifth of the remaining distance.
        // Frames longer than 1/12 second reach the target at once.
        friend.Transform.Position = Vector2.Lerp(friend.Transform.Position, position, step);
    }

    static GameObject Create(CoopPlace place, Vector2 position)
    {
        // Both numbers come from the other player's message and form the template path, so they
        // are forced into the existing range: ship 0 becomes 1.
        int number = Math.Clamp(place.ship, 1, GameNumbers.MAX_SHIP);
        int skin = Math.Clamp(place.skin, 0, MGShipSkinController.SkinCount - 1);
        GameObject ship = Templates.Create($"{MGShipSkinController.SKIN_PATH}{number}/{skin}", position);
        ship.Get<MGShipSkin>()!.shipIndex = number - 1;
        ship.Transform.LocalScale = new Vector2(FriendScale);
        return ship;
    }

    bool IBackStep.GoBack()
    {
        if (CoUpRoomEventManager.Current is not { } room)
            return false;
        // An open popup is closed first; only if there was none to close is the player asked about
        // leaving.
        if (!PopupManager.Instance.CloseTop())
            DialogConfirm.Instance.Show(Localize("coop_leave_ask"), room.Leave);
        return true;
    }
}
