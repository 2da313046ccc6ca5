/*
 * Moves a mine through its life: a hidden intro, a drift towards the target, then either arming
 * and exploding or expiring. Four flags hold the stage, and CanAct is true only while none is set.
 * Update pulls the mine to its target and calls Trigger on contact, while MGAttractMine_Manager
 * moves and merges mines through newPos and Merge. Both endings despawn the mine to a pool, so
 * OnEnable must reset whatever a former life changed.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A mine that is drawn to the ship, faster the nearer it is. It arms on contact and explodes a second later. Mines
/// also attract each other and merge into larger ones.
/// </summary>
public partial class MGAttractMine : Component
{
    public GameObject spriteContainer = null!;

    /// <summary>Scaled with the mine's level to the reach of its explosion.</summary>
    public Transform? scaleContainer;
    public bool targetPlayer = true;
    public Transform? target;
    public float lifeTime = 10;
    public float disableDelay = 2;
    public float introTime = 1;
    public float explosionDelay = 1;
    public float attractSpeed = 1;
    public float tetherSpeed = 2;
    public float attractRange = 4;
    public float tetherRange = 2;
    public float contactRange = 0.4f;
    public GameObject? colExplosion;

    /// <summary>Shows the reach of the explosion once the mine is armed.</summary>
    public GameObject? warning;
    public ParticleSystem? psExplosion;
    public ParticleSystem? psTrigger;
    public SpriteRenderer? core;
    public SpriteRenderer? glow;
    public Color cNormal = Color.Hex("#4A8AFF");
    public Color cFollow = Color.Hex("#FFD23D");
    public Color cTether = Color.Hex("#FF4030");
    public Color cTriggered = Color.White;
    public LineRenderer? tetherLine;
    public float textureLengthScale = 2;
    public float linkAnimSpeed = 2;
    public string acSpawn = "";
    public string acMerge = "";
    public string acTrigger = "warning";
    public string acExplosion = "";

    /// <summary>
    /// Merging adds the other mine's level, so mines of level 2 and 1 make one of level 3.
    /// </summary>
    public int level = 1;

    /// <summary>Extra damage for each level above the first, as a multiple of a level-1 explosion.</summary>
    public float bcDmgLevelBonus = 1;
    /// <summary>
    /// Growth of the explosion's reach per extra level: level 3 gives a scale of 0.5 * 2 + 1 = 2.
    /// </summary>
    public float levelRate = 0.5f;
    /// <summary>
    /// The same for the sprite, which grows less: level 3 gives 1.4.
    /// </summary>
    public float levelRateSprite = 0.2f;
    public double born;
    /// <summary>
    /// The manager sets this to the current position each frame, adds the pulls of other mines, and
    /// only then moves the mine. The order of the list thus doesn't affect the distances it
    /// measures.
    /// </summary>
    public Vector2 newPos;
    public bool isIntro = true;
    public bool triggered;
    public bool exploded;
    public bool expired;

    /// <summary>
    /// Shared by growing and shrinking, so whoever starts a tween must kill the last one first.
    /// </summary>
    Tween? twnScaleFade;

    /// <summary>Whether the mine can move, merge and arm.</summary>
    public bool CanAct => GameObject.Active && !isIntro && !triggered && !exploded && !expired;

    protected override void Wake() => born = Time.UnscaledNow;

    protected override void OnEnable()
    {
        level = 1;
        isIntro = true;
        triggered = false;
        exploded = false;
        expired = false;
        // Despawning doesn't take a mine off the list, so a reused one may still be on it.
        MGAttractMine_Manager.instance.aliveAtoms.AddDistinct(this);
        if (targetPlayer)
            target = TheShip.Transform;
        colExplosion?.SetActive(false);
        warning?.SetActive(false);
        Glow(cNormal);
        ShowTether(false);
        twnScaleFade?.Kill();
        spriteContainer.Transform.LocalScale = new Vector2(0.1f);
        if (scaleContainer != null)
            scaleContainer.LocalScale = Vector2.One;
        // The lifetime includes the intro. Trigger stops this routine, so an armed mine explodes
        // instead of expiring.
        StartRoutine(Expire());
        StartRoutine(Intro());
    }

    IEnumerator Expire()
    {
        yield return Wait.Seconds(lifeTime);
        ActualExpire();
    }

    IEnumerator Intro()
    {
        spriteContainer.SetActive(false);
        // Waits 0.5 to 1.5 times introTime, so mines enabled together appear at different moments.
        yield return Wait.Seconds(introTime * Rng.Range(0.5f, 1.5f));
        SoundManager.Instance.PlaySoundFx(acSpawn, side: SoundManager.PanOf(Transform.Position));
        spriteContainer.SetActive(true);
        ApplyLevel(false, 0.5f);
        // From here on the mine can move and merge, though it can't arm until the growth just
        // started has ended.
        isIntro = false;
        FirstTimeHint.Show("KnowsMines", "boss_mines");
    }

    protected override void Update()
    {
        if (!CanAct || !target.IsAlive())
            return;
        float distance = Vector2.Distance(Transform.Position, target.Position);
        bool isTethered = distance <= tetherRange;
        // Comes before the range check, so the line also goes out when the target moves away.
        ShowTether(isTethered);
        if (distance > attractRange)
        {
            Glow(cNormal);
            return;
        }
        MoveToTarget(isTethered ? tetherSpeed : attractSpeed, distance);
        if (!isTethered)
            Glow(cFollow);
        else if (distance > contactRange)
            Glow(cTether);
        else
            Glow(cTriggered);
        // A mine still growing, after its intro or a merge, doesn't arm even in contact. The
        // distance is the one from before this frame's move.
        if (distance <= contactRange && twnScaleFade is not { IsActive: true })
            Trigger();
    }

    void MoveToTarget(float speed, float distance)
    {
        // The share of the way covered this frame, capped at 1 so that the mine can't overshoot.
        // At speed 2, a frame of 0.02 seconds and a distance of 0.4, it is 0.1.
        if (distance > 0)
            Transform.Position += (target!.Position - Transform.Position) * Math.Min(1, speed * Time.Delta / distance);
    }

    void ShowTether(bool isOn)
    {
        if (tetherLine == null)
            return;
        tetherLine.Enabled = isOn;
        if (!isOn || !target.IsAlive())
            return;
        tetherLine.WorldSpace = true;
        tetherLine.SetPoints(Transform.Position, target.Position);
        tetherLine.TextureRepeat = 1 / textureLengthScale;
        tetherLine.TextureOffset -= linkAnimSpeed * Time.Delta;
    }

    void Glow(Color color)
    {
        if (core != null)
            core.Color = color;
        if (glow != null)
            glow.Color = color.WithAlpha(0.7f);
    }
}
