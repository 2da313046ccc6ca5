/*
 * Displays one player's ship, name and figures, and swaps them on each call of Show. Arrive starts
 * the ship below its berth and hands it to a tween; once that completes, Update makes it hover
 * around the berth's centre. The stored userId connects the displayed player with the click
 * handler, which is added only once.
 */
namespace Vantorix.Game;

/// <summary>
/// A place in the hall: the ship that a player shows to others, the player's name, and how far that player has got.
/// </summary>
public sealed class HallPlace : Component
{
    const float ArrivalSeconds = 0.9f;
    const float ArrivalDistance = 9;
    const float HoverHeight = 0.07f;

    public Transform berth = null!;
    public TextMesh name = null!;
    public TextMesh level = null!;
    public TextMesh stars = null!;
    public TextMesh endless = null!;
    public SpriteRenderer flag = null!;

    /// <summary>In world units.</summary>
    public float nameWidth = 2;

    string userId = "";
    Tween? arrival;
    float time;
    bool isHovering;

    protected override void Start() => Get<EventClickButton>()!.OnClickButton.Add(() => ProfileBehaviour.Visit(userId));

    /// <summary>Shows a player, or leaves the place empty.</summary>
    public void Show(User? user, float delay)
    {
        // The old ship has to go before the new one is created in the same berth, or both would be
        // visible.
        for (int i = berth.ChildCount - 1; i >= 0; i--)
            berth.Child(i).GameObject.Destroy();
        GameObject.SetActive(user != null);
        if (user == null)
            return;
        userId = user.k;
        bool isOwn = userId == GAMESTATE.user_id;
        (int ship, int skin) = isOwn ? FavouriteShip.Shown : PlayerLooks.ShownShip(user);
        // Ships are numbered from 1 but the list starts at 0, so ship 3 uses element 2. A list
        // that is too short gives the default instead of an exception.
        MGShipSkin.ForMenu(ship, skin, berth, isOwn ? null : user.co.ElementAtOrDefault(ship - 1));
        name.Fit(RankingRow.NameOf(isOwn ? SyncDataUtil.GetNameUser("") : user.n), nameWidth);
        level.Value = Number(user.c);
        stars.Value = Number(user.d);
        endless.Value = Number(user.b);
        flag.Sprite = FlagManager.GetCountryFlag(user.idCountry);
        Arrive(delay);
    }

    void Arrive(float delay)
    {
        // A new player may be shown while the last ship is still on its way, and two tweens would
        // then pull at the same berth.
        arrival?.Kill();
        // Keeps Update from overwriting the tween's position during the delay and the flight.
        isHovering = false;
        berth.LocalPosition = new Vector2(0, -ArrivalDistance / Transform.LocalScale.Y);
        arrival = berth
            .TweenLocalPosition(Vector2.Zero, ArrivalSeconds)
            .Delay(delay)
            .Ease(Ease.OutBack)
            .OnComplete(() =>
            {
                isHovering = true;
                time = 0;
            });
    }

    protected override void Update()
    {
        if (!isHovering)
            return;
        time += Time.Delta;
        // Swings by at most 0.07 units to either side of the centre, where the tween left the
        // berth.
        berth.LocalPosition = new Vector2(0, HoverHeight * MathF.Sin(time * 1.4f));
        berth.LocalRotation = 2 * MathF.Sin(time * 0.8f);
    }
}
