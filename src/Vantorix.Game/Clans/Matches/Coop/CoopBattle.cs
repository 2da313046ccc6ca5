/*
 * Draws the friend's ship in a co-op battle, reports the player's own, and leaves the room after a
 * defeat. A repeated call sends the own position through CoopRoom, while Update reads the friend's
 * state from the same room each frame and shows, moves or removes the ship. The ship object and
 * the state it was drawn from are set and cleared together, and that state also tells whether a
 * disconnection is news. When no lives remain, EndBattle reports the loss once and schedules the
 * departure.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// What is special about a co-op battle: the player sees the friend's ship, and the friend sees the player's. The
/// battle ends when the player has lost all lives.
/// </summary>
public sealed class CoopBattle : Component, IBackStep
{
    const float SecondsBetweenReports = 0.1f;

    /// <summary>Smaller than the player's own ship, so that nobody confuses them.</summary>
    const float FriendScale = 0.8f;

    const float FollowSpeed = 12;
    const float NoticeSeconds = 2;
    const float ExitDelaySeconds = 2.5f;

    public GameObject NoticePanel = null!;
    public Text NoticeText = null!;

    GameObject? friendsShip;

    /// <summary>What the friend's ship looks like; null if it is not shown.</summary>
    CoopShipState? shownShipState;
    /// <summary>
    /// Stops the position reports and keeps EndBattle from running a second time.
    /// </summary>
    bool hasEnded;

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder + 1;

    protected override void Start()
    {
        // Without a room there is no notice and no report, and Update returns early as well.
        if (CoopRoom.Current is not { } room)
            return;
        ShowNotice("loading_one_moment");
        room.Started.Add(AnnounceStart);
        CallRepeatedly(nameof(SendOwnPosition), SecondsBetweenReports, SecondsBetweenReports, unscaled: true);
    }

    /// <summary>
    /// Current is null if the room is already gone, and then there is nothing to unsubscribe from.
    /// </summary>
    protected override void OnDestroy() => CoopRoom.Current?.Started.Remove(AnnounceStart);

    void ShowNotice(string text)
    {
        // Otherwise the timer of an earlier notice would hide the new text too soon.
        CancelCalls(nameof(HideNotice));
        NoticeText.Value = Localize(text);
        NoticePanel.SetActive(true);
    }

    void AnnounceStart()
    {
        ShowNotice("match_all_here");
        // Scheduled after ShowNotice, which would cancel it. The waiting notice from Start has no
        // such timer and stays until another replaces it.
        CallLater(nameof(HideNotice), NoticeSeconds, unscaled: true);
    }

    void HideNotice() => NoticePanel.SetActive(false);

    void SendOwnPosition()
    {
        if (!PlayerShip.HasInstance || hasEnded)
            return;
        Vector2 position = PlayerShip.Instance.Transform.Position;
        int ship = PlayerController.Instance.CurrentShip;
        // Two decimals are kept, so 3.14159 is sent as 3.14. The ship number goes out unchanged
        // and is used as it is in CreateShip.
        CoopShipState state = new(
            MathF.Round(position.X, 2),
            MathF.Round(position.Y, 2),
            ship,
            MatchDifficulty.GetShipSkin(ship)
        );
        CoopRoom.Current?.SendPosition(state);
    }

    protected override void Update()
    {
        if (CoopRoom.Current is not { } room)
            return;
        if (room.FriendState is { } friend)
            ShowFriendsShip(friend);
        else if (shownShipState != null)
        {
            // Reached only if a ship was shown before. RemoveFriendsShip clears that state, so the
            // next frame does not repeat the notice.
            ShowNotice("txt_disconnected");
            RemoveFriendsShip();
        }
        bool isAlive = BattleManager.Instance.Lives.Remaining > 0;
        if (!isAlive && !hasEnded)
            EndBattle(room);
    }

    void EndBattle(CoopRoom room)
    {
        // Set before anything else, because Update checks it in each frame of the 2.5 seconds
        // until the room is left.
        hasEnded = true;
        MatchBattleEnd.EndBattle(MatchOutcome.Lost);
        CallLater(room.Leave, ExitDelaySeconds, unscaled: true);
    }

    /// <summary>
    /// Clears the object and its state together, so that the next state from the friend creates a
    /// ship afresh at its reported position.
    /// </summary>
    void RemoveFriendsShip()
    {
        friendsShip?.Destroy();
        friendsShip = null;
        shownShipState = null;
    }

    void ShowFriendsShip(CoopShipState state)
    {
        // Must run before the new state is stored, or the state would be compared with itself and
        // a changed ship would keep its old look.
        if (shownShipState is { } shown && (state.Ship, state.Skin) != (shown.Ship, shown.Skin))
            RemoveFriendsShip();
        shownShipState = state;
        Vector2 position = new(state.X, state.Y);
        // A new ship starts at the reported position instead of gliding in from elsewhere.
        friendsShip ??= CreateShip(state, position);
        // Turns ten positions a second into a smooth movement.
        float step = Math.Min(1, FollowSpeed * Time.UnscaledDelta);
        // At 30 frames a second the step is 12 / 30 = 0.4, so a ship 10 units behind moves 4 and
        // has 6 left. The limit of 1 keeps a slow frame from overshooting.
        friendsShip.Transform.Position = Vector2.Lerp(friendsShip.Transform.Position, position, step);
    }

    static GameObject CreateShip(CoopShipState state, Vector2 position)
    {
        // The values were sent by the other game and select a template, so a number outside the
        // range is moved to its nearest end.
        int shipNumber = Math.Clamp(state.Ship, 1, GameNumbers.ShipCount);
        int skin = Math.Clamp(state.Skin, 0, ShipSkinController.SkinCount - 1);
        GameObject ship = Templates.Create($"{ShipSkinController.SkinTemplateFolder}{shipNumber}/{skin}", position);
        ship.Get<ShipSkin>()!.Ship = shipNumber;
        ship.Transform.LocalScale = new Vector2(FriendScale);
        return ship;
    }

    bool IBackStep.GoBack()
    {
        // Returning false leaves the back step unhandled. With a room it counts as handled,
        // whether a popup was hidden or the question was asked.
        if (CoopRoom.Current is not { } room)
            return false;
        if (!PopupManager.Instance.TryHideTopPopup())
            ConfirmPopup.Instance.AskWithWarning(Localize("clan_battle_leave_friend_ask"), room.Leave);
        return true;
    }
}
