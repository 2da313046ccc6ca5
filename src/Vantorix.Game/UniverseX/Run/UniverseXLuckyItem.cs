namespace Vantorix.Game;

/// <summary>
/// Item dropped by a lucky enemy. It jumps out and falls; once the ship touches it, it flies to the ship.
/// </summary>
public sealed class UniverseXLuckyItem : Component
{
    public enum LuckyItemType
    {
        Health,
        DamageBoost,
        ExtraCard,
    }

    /// <summary>In the order of <see cref="LuckyItemType"/>.</summary>
    public static readonly string[] PickupTemplates =
    [
        "UniverseX/Pickups/Health",
        "UniverseX/Pickups/Attack",
        "UniverseX/Pickups/SkillPoint",
    ];

    const float JumpSpeed = 5;

    /// <summary>How far the jump leads up, compared with <see cref="MaxDrift"/> to the side.</summary>
    const float Rise = 0.7f;
    const float Gravity = 4.9f;
    const float AttractionSpeed = 15;

    /// <summary>How quickly the item changes its direction towards the ship. Higher values are quicker.</summary>
    const float AttractionTurnRate = 15;
    const float CollectDistance = 0.2f;
    const float MinY = -10;
    const float EdgeX = 2.7f;
    const float MaxDrift = 0.2f;
    const float BoostSeconds = 15;
    const int BoostPercentPerTier = 10;

    /// <summary>By tier.</summary>
    static readonly Color[] Glows = [Color.FromHex("#6AC8FF"), Color.FromHex("#C86AFF"), Color.FromHex("#FFC83A")];

    public LuckyItemType ItemType;
    public SpriteRenderer Glow = null!;

    /// <summary>How rare and strong the item is, from 0 to 2. It has the tier of the enemy that dropped it.</summary>
    int tier;
    Vector2 velocity;
    bool isFlyingToShip;

    public void Jump(int tier)
    {
        this.tier = tier;
        isFlyingToShip = false;
        Glow.Color = Glows[Math.Clamp(tier, 0, Glows.Length - 1)];
        velocity = new Vector2(PickDrift(Transform.Position.X), Rise) * JumpSpeed;
    }

    /// <summary>Returns a random horizontal direction. At the edge of the screen, it leads inwards.</summary>
    static float PickDrift(float x)
    {
        if (x >= EdgeX)
            return GameRandom.Range(-MaxDrift, 0);
        if (x <= -EdgeX)
            return GameRandom.Range(0, MaxDrift);
        return GameRandom.Range(-MaxDrift, MaxDrift);
    }

    protected override void OnEnable() => Battlefield.Pickups.Add(this);

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);

    protected override void OnContactBegin(Contact contact) => isFlyingToShip |= contact.Tag == "Player";

    protected override void Update()
    {
        if (isFlyingToShip && PlayerShip.HasInstance)
        {
            Vector2 toPlayer = PlayerShip.Instance.Transform.Position - Transform.Position;
            if (toPlayer.Length() <= CollectDistance)
            {
                Collect();
                return;
            }
            Vector2 targetVelocity = Vector2.Normalize(toPlayer) * AttractionSpeed;
            velocity += (targetVelocity - velocity) * Math.Min(1, AttractionTurnRate * Time.Delta);
        }
        else
        {
            velocity.Y -= Gravity * Time.Delta;
        }
        Transform.Position = RewardDrop.ClampToReach(Transform.Position + velocity * Time.Delta);
        if (Transform.Position.Y < MinY)
            Pools.Despawn(GameObject);
    }

    void Collect()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        PlayerShip.Instance.PlayPickupEffect();
        Pools.Despawn(GameObject);
        switch (ItemType)
        {
            case LuckyItemType.Health:
                UniverseXShipStats.Instance.Heal(tier + 1);
                break;
            case LuckyItemType.DamageBoost:
                UniverseXShipStats.Instance.BoostDamage(BoostSeconds, BoostPercentPerTier * (tier + 1));
                break;
            case LuckyItemType.ExtraCard:
                UniverseXRun.Instance?.AddExtraCard();
                break;
        }
    }
}
