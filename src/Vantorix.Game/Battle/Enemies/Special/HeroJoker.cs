/*
 * HeroJoker only picks the moment, the place and a random animation trigger. The strikes
 * themselves are the public methods of HeroJokerAttack, which the clips call, so renaming one
 * breaks its clip. Most strikes act at once, but the bubble attack only sets a flag that Update
 * works off over the following frames. RisingBubble moves and despawns its object on its own.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves above the ship and plays one of four attacks. The animation clips trigger the strikes.</summary>
public sealed class HeroJoker : Component
{
    const int AttackCount = 4;
    const float MoveSeconds = 0.7f;
    const float Side = 2.6f;

    public float delayAttack = 4;
    public Animator animJoker = null!;

    protected override void OnEnable() => StartRoutine(Perform());

    IEnumerator Perform()
    {
        while (true)
        {
            // The glide is taken out of the pause, so attacks come every delayAttack seconds: 3.3
            // waiting plus 0.7 moving for 4. Keep delayAttack above MoveSeconds.
            yield return Wait.Seconds(delayAttack - MoveSeconds);
            if (TheShip.Transform is { } ship)
                Transform.TweenX(Math.Clamp(ship.Position.X, -Side, Side), MoveSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(MoveSeconds);
            // The upper bound is exclusive, so this gives 1 to 4. Without a ship, the joker
            // attacks from where it is.
            animJoker.SetTrigger("isAttack" + Rng.Range(1, AttackCount + 1));
        }
    }
}

/// <summary>The joker's attacks, called by its animation clips.</summary>
public sealed class HeroJokerAttack : Component
{
    const float MeleeDelay = 2.5f;
    const float Side = 3.5f;
    const float BubbleStartY = -7;
    const int BubbleCount = 20;

    /// <summary>Disabled during the melee attack, when the joker cannot be hit.</summary>
    public Collider boxCollider = null!;
    public SkarvelShotCtrl skarvelShotLeft = null!;
    public SkarvelShotCtrl skarvelShotRight = null!;
    public bool isFireBubble;
    public int countBubble;

    protected override void OnEnable()
    {
        isFireBubble = false;
        // Needed if the last life ended during a melee attack, with the collider still off.
        boxCollider.Enabled = true;
    }

    public void AttackMelee()
    {
        boxCollider.Enabled = false;
        Invoke(() => boxCollider.Enabled = true, MeleeDelay);
    }

    public void AttackThrowLeft() => skarvelShotLeft.StartShotRoutine();

    public void AttackThrowRight() => skarvelShotRight.StartShotRoutine();

    /// <summary>
    /// Calling it during a burst restarts the count.
    /// </summary>
    public void AttackBubble()
    {
        countBubble = 0;
        isFireBubble = true;
    }

    /// <summary>
    /// Spawns one bubble per frame, so the 20 take about a third of a second at 60 frames per
    /// second.
    /// </summary>
    protected override void Update()
    {
        if (!isFireBubble)
            return;
        Pools.Spawn("BullJoker2", new Vector2(Rng.Range(-Side, Side), BubbleStartY));
        countBubble++;
        isFireBubble = countBubble < BubbleCount;
    }
}

/// <summary>Rises from below the field at a random speed.</summary>
public sealed class RisingBubble : Component
{
    const float Top = 7.5f;
    /// <summary>
    /// Sideways speed, not distance: with the phase advancing by 2 per second, the bubble strays
    /// about 0.18 to either side of its path's middle.
    /// </summary>
    const float Sway = 0.35f;

    float speed;
    float phase;

    protected override void OnEnable()
    {
        speed = Rng.Range(1.8f, 4.5f);
        // A random phase keeps bubbles spawned together from swaying in step.
        phase = Rng.Range(0, MathF.Tau);
    }

    protected override void Update()
    {
        phase += 2 * Time.Delta;
        Transform.Position += new Vector2(Sway * MathF.Sin(phase), speed) * Time.Delta;
        if (Transform.Position.Y > Top)
            Pools.Despawn(GameObject);
    }
}
