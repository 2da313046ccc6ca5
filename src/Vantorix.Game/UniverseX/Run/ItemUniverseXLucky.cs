/*
 * Moves a pooled pickup through two phases and grants its reward at the end. Jump must be called
 * on each spawn, since it sets the tier and the launch velocity. Update then applies gravity until
 * a contact with the player sets isMoveToPlayer, after which it steers towards the ship and calls
 * Collect within TakeDistance. An item that falls below LostBelow is despawned without a reward.
 * While enabled, the item is listed in GameManager's droppingBonuses.
 */
namespace Vantorix.Game;

/// <summary>
/// Item dropped by a lucky enemy. It jumps out and falls; once the ship touches it, it flies to the ship.
/// </summary>
public sealed class ItemUniverseXLucky : Component
{
    public enum UniverseXLucky
    {
        Health,
        AtkBuff,
        SkillPoint,
    }

    /// <summary>In the order of <see cref="UniverseXLucky"/>.</summary>
    public static readonly string[] Templates =
    [
        "UniverseX/Pickups/Health",
        "UniverseX/Pickups/Attack",
        "UniverseX/Pickups/SkillPoint",
    ];

    const float jumpSpeed = 5;
    const float Gravity = 4.9f;
    const float attractSpeed = 15;
    const float TakeDistance = 0.2f;
    const float LostBelow = -10;
    const float EdgeX = 2.7f;
    const float MaxDrift = 0.2f;
    const float BoostSeconds = 15;

    static readonly Color[] Glows = [Color.Hex("#6AC8FF"), Color.Hex("#C86AFF"), Color.Hex("#FFC83A")];

    public UniverseXLucky uniLucky;
    public SpriteRenderer glow = null!;

    int itemTier;
    Vector2 velocity;
    bool isMoveToPlayer;

    public void Jump(int tier)
    {
        itemTier = tier;
        // A reused item may still carry the flag from its last flight, and would chase the ship at
        // once.
        isMoveToPlayer = false;
        // Only the colour is clamped; itemTier keeps the value passed in, and the rewards scale
        // with that.
        glow.Color = Glows[Math.Clamp(tier, 0, Glows.Length - 1)];
        // Upward speed is 0.7 * 5 = 3.5, so gravity of 4.9 turns the item around after about 0.7
        // seconds.
        velocity = new Vector2(RandomDrift(Transform.Position.X), 0.7f) * jumpSpeed;
    }

    /// <summary>Returns a random horizontal direction. At the edge of the screen, it leads inwards.</summary>
    static float RandomDrift(float x)
    {
        if (x >= EdgeX)
            return Rng.Range(-MaxDrift, 0);
        if (x <= -EdgeX)
            return Rng.Range(0, MaxDrift);
        return Rng.Range(-MaxDrift, MaxDrift);
    }

    protected override void OnEnable() => GameManager.Instance?.droppingBonuses.Add(this);

    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);

    /// <summary>
    /// The flag stays set once the ship has touched the item, even after contact ends.
    /// </summary>
    protected override void OnContactBegin(Contact contact) => isMoveToPlayer |= contact.Tag == "Player";

    protected override void Update()
    {
        if (isMoveToPlayer && Player.instanceExists)
        {
            Vector2 toPlayer = Player.Instance.Transform.Position - Transform.Position;
            // Returning here also keeps a zero vector from reaching Normalize below.
            if (toPlayer.Length() <= TakeDistance)
            {
                Collect();
                return;
            }
            Vector2 wanted = Vector2.Normalize(toPlayer) * attractSpeed;
            // Closes part of the gap to the wanted velocity, a quarter at 60 frames a second. The
            // cap of 1 prevents overshooting in frames longer than 1/15 second.
            velocity += (wanted - velocity) * Math.Min(1, attractSpeed * Time.Delta);
        }
        else
        {
            velocity.Y -= Gravity * Time.Delta;
        }
        Transform.Position = DropItem.WithinReach(Transform.Position + velocity * Time.Delta);
        if (Transform.Position.Y < LostBelow)
            Pools.Despawn(GameObject);
    }

    void Collect()
    {
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_COIN);
        Player.Instance.SpawnEffectTakeBonus();
        Pools.Despawn(GameObject);
        switch (uniLucky)
        {
            case UniverseXLucky.Health:
                ShipStatsManager.Instance.Heal(itemTier + 1);
                break;
            case UniverseXLucky.AtkBuff:
                // Tier 0 gives 10 percent, tier 2 gives 30.
                ShipStatsManager.Instance.SetBooster(CONSTANTS.BOOSTER.ATTACK, BoostSeconds, 10 * (itemTier + 1));
                break;
            case UniverseXLucky.SkillPoint:
                UniverseXGameplay.instance?.AddSkillPoint();
                break;
        }
    }
}
