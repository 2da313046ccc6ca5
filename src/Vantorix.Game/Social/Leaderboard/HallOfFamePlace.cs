/*
 * Rebuilds the ship and texts of one place whenever Show gets a player, then animates the ship in
 * two phases. FlyIn moves ShipHolder up from below with a tween, and its completion sets
 * isHovering, which lets Update take over with a gentle sway. Both phases write the holder's
 * position, so the flag keeps them apart.
 */
namespace Vantorix.Game;

/// <summary>
/// A place in the hall: the ship that a player shows to others, the player's name, and how far that player has got.
/// </summary>
public sealed class HallOfFamePlace : Component
{
    const float ArrivalSeconds = 0.9f;
    const float ArrivalDistance = 9;
    const float HoverHeight = 0.07f;
    /// <summary>
    /// In radians per second: one full rise and fall takes 2π / 1.4, about 4.5 seconds.
    /// </summary>
    const float HoverSpeed = 1.4f;
    const float TiltDegrees = 2;
    /// <summary>
    /// Differs from HoverSpeed, so tilt and height drift out of step and the sway looks less
    /// mechanical.
    /// </summary>
    const float TiltSpeed = 0.8f;

    public Transform ShipHolder = null!;
    public WorldText NameText = null!;
    public WorldText LevelText = null!;
    public WorldText StarsText = null!;
    public WorldText EndlessPointsText = null!;
    public SpriteRenderer Flag = null!;

    /// <summary>In world units.</summary>
    public float MaxNameWidth = 2;

    string playerId = "";
    Tween? arrival;
    float hoverSeconds;
    bool isHovering;

    /// <summary>
    /// The ID is read at the click, so this one handler serves whichever player is shown by then.
    /// </summary>
    protected override void Start() => Get<WorldButton>()!.Clicked.Add(() => PlayerCardLoader.OpenCard(playerId));

    /// <param name="player">Null leaves the place empty.</param>
    /// <param name="delay">Seconds until the ship arrives.</param>
    public void Show(PlayerProfile? player, float delay)
    {
        // Runs before the null check, so an emptied place loses its old ship too. Counting down
        // keeps the remaining indices valid if a child leaves the list at once.
        for (int i = ShipHolder.ChildCount - 1; i >= 0; i--)
            ShipHolder.GetChild(i).GameObject.Destroy();
        GameObject.SetActive(player != null);
        if (player == null)
            return;
        playerId = player.Id;
        // The player's own ship and name come from local data instead of the leaderboard's
        // profile.
        bool isOwn = playerId == PlayerSession.PlayerId;
        (int ship, int skin) = isOwn ? FavouriteShip.Shown : PlayerLooks.GetShownShip(player);
        ShipSkin.CreateForMenu(ship, skin, ShipHolder, isOwn ? null : PlayerLooks.GetCostume(player, ship));
        NameText.Fit(RankingRow.GetDisplayName(isOwn ? ProgressStore.GetPlayerName("") : player.Name), MaxNameWidth);
        LevelText.Value = FormatNumber(player.CampaignLevel);
        StarsText.Value = FormatNumber(player.Stars);
        EndlessPointsText.Value = FormatNumber(player.EndlessPoints);
        Flag.Sprite = Countries.GetFlag(player.CountryCode);
        FlyIn(delay);
    }

    void FlyIn(float delay)
    {
        arrival?.Stop();
        isHovering = false;
        // Dividing by the scale keeps the distance the same for places of different sizes: at a
        // scale of 0.5 the offset is -18, which the scale turns back into -9.
        ShipHolder.LocalPosition = new Vector2(0, -ArrivalDistance / Transform.LocalScale.Y);
        arrival = ShipHolder
            .TweenLocalPosition(Vector2.Zero, ArrivalSeconds)
            .Delay(delay)
            .Ease(Ease.OutBack)
            .OnComplete(() =>
            {
                // The sine of 0 is 0, so hovering starts exactly where the tween ends, without a
                // jump.
                isHovering = true;
                hoverSeconds = 0;
            });
    }

    protected override void Update()
    {
        if (!isHovering)
            return;
        hoverSeconds += Time.Delta;
        ShipHolder.LocalPosition = new Vector2(0, HoverHeight * MathF.Sin(hoverSeconds * HoverSpeed));
        ShipHolder.LocalRotation = TiltDegrees * MathF.Sin(hoverSeconds * TiltSpeed);
    }
}
