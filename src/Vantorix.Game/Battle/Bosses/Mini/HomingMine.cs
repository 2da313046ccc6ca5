using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A mine that is drawn to the ship, faster the nearer it is. It arms on contact and explodes a second later. Mines
/// also attract each other and merge into larger ones.
/// </summary>
public partial class HomingMine : Component
{
    public GameObject Visual = null!;

    /// <summary>Its scale is the reach of the explosion, which grows with the mine's level.</summary>
    public Transform? BlastArea;
    public Transform? Target;
    public float LifetimeSeconds = 10;
    public float DespawnDelay = 2;
    public float AppearSeconds = 1;

    /// <summary>Seconds between the arming and the explosion.</summary>
    public float ExplosionDelay = 1;

    /// <summary>Distance within which the mine follows its target at <see cref="AttractSpeed"/>.</summary>
    public float AttractRange = 4;
    public float AttractSpeed = 1;

    /// <summary>
    /// Distance within which the mine follows its target at <see cref="TetherSpeed"/>, and a line joins them.
    /// </summary>
    public float TetherRange = 2;
    public float TetherSpeed = 2;

    /// <summary>Distance within which the mine arms.</summary>
    public float ContactRange = 0.4f;
    public GameObject? BlastCollider;

    /// <summary>Shows the reach of the explosion once the mine is armed.</summary>
    public GameObject? BlastWarning;
    public ParticleSystem? ExplosionEffect;
    public SpriteRenderer? Core;
    public SpriteRenderer? Glow;
    public Color NormalColor = Color.FromHex("#4A8AFF");
    public Color FollowColor = Color.FromHex("#FFD23D");
    public Color TetherColor = Color.FromHex("#FF4030");
    public Color ArmedColor = Color.White;
    public LineRenderer? TetherLine;
    public float TetherTextureLength = 2;
    public float TetherScrollSpeed = 2;
    public string SpawnSound = "";
    public string MergeSound = "";
    public string ArmSound = "warning";
    public string ExplosionSound = "";

    public int Level = 1;

    /// <summary>Extra damage for each level above the first, as a multiple of a level-1 explosion.</summary>
    public float DamageBonusPerLevel = 1;
    public float BlastGrowthPerLevel = 0.5f;
    public float SizeGrowthPerLevel = 0.2f;
    public double BirthTime;
    public Vector2 NextPosition;
    public bool IsAppearing = true;
    public bool IsArmed;
    public bool HasExploded;
    public bool IsDisarmed;

    Tween? scaleTween;

    /// <summary>Whether the mine can move, merge and arm.</summary>
    public bool CanAct => GameObject.IsActive && !IsAppearing && !IsArmed && !HasExploded && !IsDisarmed;

    protected override void Wake() => BirthTime = Time.UnscaledNow;

    protected override void OnEnable()
    {
        Level = 1;
        IsAppearing = true;
        IsArmed = false;
        HasExploded = false;
        IsDisarmed = false;
        MineAttraction.Instance.Mines.AddDistinct(this);
        Target = TheShip.Transform;
        BlastCollider?.SetActive(false);
        BlastWarning?.SetActive(false);
        SetGlowColor(NormalColor);
        ShowTether(false);
        scaleTween?.Stop();
        Visual.Transform.LocalScale = new Vector2(0.1f);
        if (BlastArea != null)
            BlastArea.LocalScale = Vector2.One;
        StartRoutine(DisarmAfterLifetime());
        StartRoutine(Appear());
    }

    IEnumerator DisarmAfterLifetime()
    {
        yield return Wait.Seconds(LifetimeSeconds);
        Disarm();
    }

    IEnumerator Appear()
    {
        Visual.SetActive(false);
        yield return Wait.Seconds(AppearSeconds * GameRandom.Range(0.5f, 1.5f));
        SoundManager.Instance.PlayEffect(SpawnSound, side: SoundManager.GetSide(Transform.Position));
        Visual.SetActive(true);
        ResizeToLevel(0.5f);
        IsAppearing = false;
        FirstTimeHint.Show("KnowsMines", "boss_mines");
    }

    protected override void Update()
    {
        if (!CanAct || !Target.Exists())
            return;
        float distance = Vector2.Distance(Transform.Position, Target.Position);
        bool isTethered = distance <= TetherRange;
        ShowTether(isTethered);
        SetGlowColor(GetGlowColor(distance));
        if (distance > AttractRange)
            return;
        MoveToTarget(isTethered ? TetherSpeed : AttractSpeed, distance);
        bool isGrowing = scaleTween is { IsActive: true };
        if (distance <= ContactRange && !isGrowing)
            Arm();
    }

    Color GetGlowColor(float distance)
    {
        if (distance > AttractRange)
            return NormalColor;
        if (distance > TetherRange)
            return FollowColor;
        return distance > ContactRange ? TetherColor : ArmedColor;
    }

    void MoveToTarget(float speed, float distance)
    {
        if (distance > 0)
            Transform.Position += (Target!.Position - Transform.Position) * Math.Min(1, speed * Time.Delta / distance);
    }

    void ShowTether(bool isOn)
    {
        if (TetherLine == null)
            return;
        TetherLine.Enabled = isOn;
        if (!isOn || !Target.Exists())
            return;
        TetherLine.WorldSpace = true;
        TetherLine.SetPoints(Transform.Position, Target.Position);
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
