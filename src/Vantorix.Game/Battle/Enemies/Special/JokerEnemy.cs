using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Moves above the ship again and again, and plays the animation clip of one of four attacks. The clips call
/// <see cref="JokerAttack"/>.
/// </summary>
public sealed class JokerEnemy : Component
{
    const int AttackCount = 4;
    const float MoveSeconds = 0.7f;
    const float MaxX = 2.6f;

    public float SecondsBetweenAttacks = 4;
    public Animator Animator = null!;

    protected override void OnEnable() => StartRoutine(AttackRepeatedly());

    IEnumerator AttackRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenAttacks - MoveSeconds);
            if (TheShip.Transform is { } ship)
                Transform.TweenX(Math.Clamp(ship.Position.X, -MaxX, MaxX), MoveSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(MoveSeconds);
            Animator.SetTrigger("isAttack" + GameRandom.Range(1, AttackCount + 1));
        }
    }
}

/// <summary>The joker's attacks, called by its animation clips.</summary>
public sealed class JokerAttack : Component
{
    const float MeleeDelay = 2.5f;
    const float BubbleMaxX = 3.5f;
    const float BubbleStartY = -7;
    const int BubbleCount = 20;

    /// <summary>Disabled during the melee attack, when the joker cannot be hit.</summary>
    public Collider HitCollider = null!;
    public PatternGun LeftGun = null!;
    public PatternGun RightGun = null!;

    /// <summary>Number of bubbles still to be released, one in each frame.</summary>
    public int BubblesLeft;

    protected override void OnEnable()
    {
        BubblesLeft = 0;
        HitCollider.Enabled = true;
    }

    public void StartMeleeAttack()
    {
        HitCollider.Enabled = false;
        CallLater(() => HitCollider.Enabled = true, MeleeDelay);
    }

    public void FireLeftGun() => LeftGun.StartShooting();

    public void FireRightGun() => RightGun.StartShooting();

    public void ReleaseBubbles() => BubblesLeft = BubbleCount;

    protected override void Update()
    {
        if (BubblesLeft <= 0)
            return;
        Pools.Spawn("Battle/RisingBubble", new Vector2(GameRandom.Range(-BubbleMaxX, BubbleMaxX), BubbleStartY));
        BubblesLeft--;
    }
}

/// <summary>A fire bubble that rises from below the field at a random speed, swaying a little.</summary>
public sealed class RisingBubble : Component
{
    const float Top = 7.5f;
    const float Sway = 0.35f;

    float speed;
    float phase;

    protected override void OnEnable()
    {
        speed = GameRandom.Range(1.8f, 4.5f);
        phase = GameRandom.Range(0, MathF.Tau);
    }

    protected override void Update()
    {
        phase += 2 * Time.Delta;
        Transform.Position += new Vector2(Sway * MathF.Sin(phase), speed) * Time.Delta;
        if (Transform.Position.Y > Top)
            Pools.Despawn(GameObject);
    }
}
