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
        isMoveToPlayer = false;
        glow.Color = Glows[Math.Clamp(tier, 0, Glows.Length - 1)];
        float x = Transform.Position.X;
        velocity =
            new Vector2(
                x >= 2.7f ? Rng.Range(-0.2f, 0)
                    : x <= -2.7f ? Rng.Range(0, 0.2f)
                    : Rng.Range(-0.2f, 0.2f),
                0.7f
            ) * jumpSpeed;
    }

    protected override void OnEnable() => GameManager.Instance?.droppingBonuses.Add(this);

    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);

    protected override void OnContactBegin(Contact contact) => isMoveToPlayer |= contact.Tag == "Player";

    protected override void Update()
    {
        if (isMoveToPlayer && Player.instanceExists)
        {
            Vector2 way = Player.Instance.Transform.Position - Transform.Position;
            if (way.Length() <= TakeDistance)
            {
                Collect();
                return;
            }
            velocity += (Vector2.Normalize(way) * attractSpeed - velocity) * Math.Min(1, attractSpeed * Time.Delta);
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
        SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_COIN);
        Player.Instance.SpawnEffectTakeBonus();
        Pools.Despawn(GameObject);
        switch (uniLucky)
        {
            case UniverseXLucky.Health:
                ShipStatsManager.Instance.Heal(itemTier + 1);
                break;
            case UniverseXLucky.AtkBuff:
                ShipStatsManager.Instance.SetBooster(CONSTANTS.BOOSTER.ATTACK, BoostSeconds, 10 * (itemTier + 1));
                break;
            case UniverseXLucky.SkillPoint:
                UniverseXGameplay.instance?.AddSkillPoint();
                break;
        }
    }
}
