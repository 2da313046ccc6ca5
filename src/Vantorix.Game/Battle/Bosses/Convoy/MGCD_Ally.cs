/*
 * Carries one freighter from its entry side to the opposite edge and keeps track of its health.
 * Spawn has to be called after the object has been placed, since the start position decides the
 * direction and the exit distance. Update then moves it, bullet contacts lower its health through
 * TakeHit, and Die tells the game about the loss. OnDisable reports to the game that the freighter
 * has left.
 */
namespace Vantorix.Game;

/// <summary>A freighter that crosses the field and takes damage from enemy bullets.</summary>
public class MGCD_Ally : Component
{
    const float HeavyHitFraction = 0.15f;

    public string acHeavyHit = "hit-metal";
    public string acExplosion = "explosion-medium";
    public MGRandomExpDestruction exp = null!;
    public MGProgressBar healthBar = null!;
    public Transform container = null!;
    public float hp;
    public float maxHp = 1000;
    public float cruiseSpeed = 1;

    /// <summary>Damage of bullets that define none of their own.</summary>
    public float bulletDamage = 40;
    public int laneIndex = -1;
    public bool isDead;

    internal float moveSpeed;
    float side;
    MGMinigame_ConvoyDefense? game;

    public void Spawn(MGMinigame_ConvoyDefense game, float health)
    {
        this.game = game;
        hp = health;
        maxHp = health;
        isDead = false;
        moveSpeed = cruiseSpeed;
        side = MathF.Abs(Transform.Position.X);
        container.LocalScale = new Vector2(Transform.Position.X < 0 ? 1 : -1, 1);
        healthBar.progress = 1;
    }

    protected override void Update()
    {
        // The freighter stands still while there is no living player ship.
        if (TheShip.Player is not { isDead: false })
            return;
        Transform.Position += new Vector2(container.LocalScale.X * moveSpeed * Time.Delta, 0);
        if (MathF.Abs(Transform.Position.X) > side + 0.1f)
            PoolUtils.Despawn(Transform);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Object.Get<EBull>() is { } bullet)
            TakeHit(bullet.damage > 0 ? bullet.damage : bulletDamage);
    }

    public void TakeHit(float damage)
    {
        if (isDead)
            return;
        // The clamp keeps the bar from going below 0. From a health of 1000, the 25th hit of 40
        // kills; none of the earlier ones is heavy, as that takes more than 150.
        hp = Math.Clamp(hp - damage, 0, maxHp);
        healthBar.progress = hp / maxHp;
        if (hp <= 0)
            Die();
        else if (damage > HeavyHitFraction * maxHp)
            ShowHeavyHit();
    }

    void ShowHeavyHit()
    {
        SoundManager.Instance.PlaySoundFx(acHeavyHit, 1, 0.1f);
        CameraFollow.Instance?.ShakeContainer(0.25f, 0.15f, 5, 45, false, true);
    }

    public void Die()
    {
        // Set first, so that TakeHit ignores any hit that arrives from here on.
        isDead = true;
        exp.StartExploding();
        SoundManager.Instance.PlaySoundFx(acExplosion);
        CameraFollow.Instance?.ShakeContainer(0.25f, 0.25f, 5, 45, false, true);
        PoolUtils.Despawn(Transform);
        game?.OnAllyDie();
    }

    protected override void OnDisable()
    {
        // Leave is called while laneIndex still holds the lane; the -1 afterwards means that the
        // freighter has none.
        game?.Leave(this);
        laneIndex = -1;
    }
}
