using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A mine that is drawn to the ship, slowly at first and faster once it is close. It arms on contact and explodes a
/// second later. Mines also attract each other and merge into larger ones.
/// </summary>
public partial class HomingMine : Component
{
    const float AppearSeconds = 1;

    /// <summary>Seconds after which a mine that has not reached the ship vanishes.</summary>
    const float LifetimeSeconds = 10;

    // A mine follows its target from this distance on.
    internal const float AttractRange = 4;
    internal const float AttractSpeed = 1;

    // From this distance on, it follows faster, and a line joins the two.
    internal const float TetherRange = 2;
    internal const float TetherSpeed = 2;

    /// <summary>Distance within which the mine touches the ship, and arms.</summary>
    internal const float ContactRange = 0.4f;

    const float TetherTextureLength = 2;
    const float TetherScrollSpeed = 2;

    static readonly Color NormalColor = Color.FromHex("#4A8AFF");
    static readonly Color FollowColor = Color.FromHex("#FFD23D");
    static readonly Color TetherColor = Color.FromHex("#FF4030");

    enum MineState
    {
        Appearing,
        Drifting,

        /// <summary>About to explode.</summary>
        Armed,
        Exploded,

        /// <summary>Removed without an explosion.</summary>
        Vanished,
    }

    // The parts of the mine.

    public GameObject Visual = null!;
    public SpriteRenderer? Core;
    public SpriteRenderer? Glow;
    public LineRenderer? TetherLine;

    /// <summary>Its scale is the reach of the explosion, which grows with the mine's level.</summary>
    public Transform? BlastArea;

    /// <summary>Destroys the ship during the explosion.</summary>
    public GameObject? BlastCollider;

    /// <summary>Shows the reach of the explosion once the mine is armed.</summary>
    public GameObject? BlastWarning;
    public ParticleSystem? ExplosionEffect;
    public string SpawnSound = "";
    public string MergeSound = "";
    public string ArmSound = "warning";
    public string ExplosionSound = "";

    // Its state.

    /// <summary>The number of mines that have merged into this one.</summary>
    public int Level = 1;

    /// <summary>When the mine appeared. Of two that merge, the older one usually stays.</summary>
    internal double BirthTime;

    /// <summary>Where other mines pull this one in the present frame.</summary>
    internal Vector2 NextPosition;

    MineState state;
    Transform? target;
    Tween? scaleTween;

    public bool IsArmed => state == MineState.Armed;
    public bool HasExploded => state == MineState.Exploded;
    public bool HasVanished => state == MineState.Vanished;

    /// <summary>Whether the mine can move, merge and arm.</summary>
    internal bool CanAct => GameObject.IsActive && state == MineState.Drifting;

    protected override void OnEnable()
    {
        Level = 1;
        state = MineState.Appearing;
        BirthTime = Time.UnscaledNow;
        MineAttraction.Instance.Add(this);
        target = TheShip.Transform;
        BlastCollider?.SetActive(false);
        BlastWarning?.SetActive(false);
        SetGlowColor(NormalColor);
        ShowTether(false);
        scaleTween?.Stop();
        Visual.Transform.LocalScale = new Vector2(0.1f);
        if (BlastArea != null)
            BlastArea.LocalScale = Vector2.One;
        StartRoutine(VanishAfterLifetime());
        StartRoutine(Appear());
    }

    IEnumerator VanishAfterLifetime()
    {
        yield return Wait.Seconds(LifetimeSeconds);
        Vanish();
    }

    IEnumerator Appear()
    {
        Visual.SetActive(false);
        yield return Wait.Seconds(AppearSeconds * GameRandom.Range(0.5f, 1.5f));
        SoundManager.Instance.PlayEffect(SpawnSound, side: SoundManager.GetSide(Transform.Position));
        Visual.SetActive(true);
        ResizeToLevel(0.5f);
        state = MineState.Drifting;
        FirstTimeHint.Show("KnowsMines", "boss_hint_mines");
    }

    protected override void Update()
    {
        if (!CanAct || !target.Exists())
            return;
        float distance = Vector2.Distance(Transform.Position, target.Position);
        bool isTethered = distance <= TetherRange;
        ShowTether(isTethered);
        SetGlowColor(GetGlowColor(distance));
        if (distance > AttractRange)
            return;
        MoveTowards(target.Position, isTethered ? TetherSpeed : AttractSpeed, distance);
        bool isGrowing = scaleTween is { IsActive: true };
        if (distance <= ContactRange && !isGrowing)
            Arm();
    }

    static Color GetGlowColor(float distance) =>
        distance switch
        {
            > AttractRange => NormalColor,
            > TetherRange => FollowColor,
            > ContactRange => TetherColor,
            _ => Color.White,
        };

    void MoveTowards(Vector2 position, float speed, float distance)
    {
        if (distance > 0)
            Transform.Position += (position - Transform.Position) * Math.Min(1, speed * Time.Delta / distance);
    }

    void ShowTether(bool isOn)
    {
        if (TetherLine == null)
            return;
        TetherLine.Enabled = isOn;
        if (!isOn || !target.Exists())
            return;
        TetherLine.WorldSpace = true;
        TetherLine.SetPoints(Transform.Position, target.Position);
        TetherLine.TextureRepeat = 1 / TetherTextureLength;
        TetherLine.TextureOffset -= TetherScrollSpeed * Time.Delta;
    }

    void SetGlowColor(Color color)
    {
        if (Core != null)
            Core.Color = color;
        if (Glow != null)
            Glow.Color = color.WithAlpha(0.7f);
    }
}
