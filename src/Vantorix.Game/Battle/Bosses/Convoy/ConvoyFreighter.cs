/*
 * Moves a pooled freighter across the field and reports its loss to the minigame.
 * ConvoyDefenseGame places it, sets its lane and then calls Spawn, which takes the direction and
 * the exit point from the position. Enemy bullets lead to TakeHit, and a hit that empties the
 * health leads to Die, which costs the convoy part of its bar. A freighter that gets across is
 * despawned without that cost. OnDisable gives the lane back.
 */
namespace Vantorix.Game;

/// <summary>A freighter that crosses the field and takes damage from enemy bullets.</summary>
public class ConvoyFreighter : Component
{
    /// <summary>A hit that takes more than this fraction of the full health shakes the screen.</summary>
    const float HeavyHitFraction = 0.15f;

    public string HeavyHitSound = "hit-metal";
    public string ExplosionSound = "explosion-medium";
    public GradualDestruction Destruction = null!;
    public ProgressBar HealthBar = null!;
    public Transform Visual = null!;
    public float Health;
    public float MaxHealth = 1000;
    public float CruiseSpeed = 1;

    /// <summary>Damage of bullets that define none of their own.</summary>
    public float DefaultBulletDamage = 40;
    public int Lane = -1;
    public bool IsDead;

    internal float MoveSpeed;
    float exitX;
    ConvoyDefenseGame? game;

    public void Spawn(ConvoyDefenseGame game, float health)
    {
        this.game = game;
        Health = health;
        MaxHealth = health;
        IsDead = false;
        // Reset on each spawn because the game multiplies the speed by ten when it ends, and a
        // reused freighter would keep that.
        MoveSpeed = CruiseSpeed;
        // A freighter that enters at x = -12 gets scale 1, moves right and is despawned once x
        // exceeds 12.1.
        exitX = MathF.Abs(Transform.Position.X);
        Visual.LocalScale = new Vector2(Transform.Position.X < 0 ? 1 : -1, 1);
        HealthBar.Progress = 1;
    }

    protected override void Update()
    {
        if (TheShip.Player is not { IsDead: false })
            return;
        Transform.Position += new Vector2(Visual.LocalScale.X * MoveSpeed * Time.Delta, 0);
        if (MathF.Abs(Transform.Position.X) > exitX + 0.1f)
            BattlePool.Despawn(Transform);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Object.Get<EnemyBullet>() is { } bullet)
            TakeHit(bullet.ConvoyDamage > 0 ? bullet.ConvoyDamage : DefaultBulletDamage);
    }

    public void TakeHit(float damage)
    {
        // A freighter that is already dead must not reach Die again, or its loss would be counted
        // twice.
        if (IsDead)
            return;
        Health = Math.Clamp(Health - damage, 0, MaxHealth);
        HealthBar.Progress = Health / MaxHealth;
        if (Health <= 0)
            Die();
        else if (damage > HeavyHitFraction * MaxHealth)
            ShowHeavyHit();
    }

    void ShowHeavyHit()
    {
        SoundManager.Instance.PlayEffect(HeavyHitSound, 1, 0.1f);
        BattleCamera.Instance?.ShakeContainer(seconds: 0.25f, distance: 0.15f, swingsPerSecond: 5, randomness: 45);
    }

    public void Die()
    {
        IsDead = true;
        Destruction.StartExploding();
        SoundManager.Instance.PlayEffect(ExplosionSound);
        BattleCamera.Instance?.ShakeContainer(seconds: 0.25f, distance: 0.25f, swingsPerSecond: 5, randomness: 45);
        BattlePool.Despawn(Transform);
        game?.OnFreighterLost();
    }

    protected override void OnDisable()
    {
        // Has to precede the reset, because RemoveFreighter uses Lane to find the slot to clear.
        game?.RemoveFreighter(this);
        Lane = -1;
    }
}
