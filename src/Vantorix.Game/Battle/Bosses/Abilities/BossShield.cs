namespace Vantorix.Game;

/// <summary>
/// Shields a boss until the parts that power the shield are destroyed. Losing the shield stuns the boss.
/// </summary>
public sealed class BossShield : Component
{
    const float LossStunSeconds = 2.5f;

    /// <summary>Seconds until the game explains the shield to a player who has not seen one before.</summary>
    const float HintDelay = 3;

    public string Template = "Bosses/Common/Shield";

    /// <summary>The object to which the shield belongs; the boss's body if unset.</summary>
    public Transform? Container;

    /// <summary>Whether the shield is up when the fight begins. Otherwise an animation event raises it.</summary>
    public bool IsUpAtStart = true;

    /// <summary>The living parts that power the shield.</summary>
    public readonly List<BossPart> Generators = [];

    readonly List<SpriteRenderer> generatorMarks = [];
    GameObject? shield;

    /// <summary>Raised when the last generator is destroyed while the shield is up.</summary>
    public Signal Destroyed { get; } = new();

    GameObject Shield => shield ??= CreateShield();

    BossController Boss => Get<BossController>()!;

    /// <param name="generatorPaths">Paths of the generators, relative to the body.</param>
    public static void AddTo(BossController boss, string[] generatorPaths)
    {
        if (generatorPaths.Length == 0 || boss.Get<BossShield>() != null || boss.BodyAnimator == null)
            return;
        Transform body = boss.BodyAnimator.Transform;
        BossShield added = boss.GameObject.Add<BossShield>();
        // Without this, the game would only load the shield when the boss appears.
        added.shield = added.CreateShield();
        foreach (string path in generatorPaths)
            added.AddGenerator(body.Find(path)!.GameObject.Get<BossPart>()!);
    }

    GameObject CreateShield() =>
        Templates.Create(Template, parent: Container ?? Boss.BodyAnimator!.Transform, active: false);

    void AddGenerator(BossPart generator)
    {
        generator.IsShieldGenerator = true;
        Generators.Add(generator);
        generatorMarks.Add(MarkGenerator(generator.Transform));
        generator.Died.Add(() => OnGeneratorDeath(generator));
    }

    /// <summary>Marks a generator with a glow, so that the player knows where to shoot.</summary>
    static SpriteRenderer MarkGenerator(Transform generator)
    {
        SpriteRenderer mark = new GameObject("Feeds", parent: generator).Add<SpriteRenderer>();
        mark.Sprite = Sprite.Load("effects/ring");
        mark.Additive = true;
        mark.Color = Color.FromHex("#7AD8FFE0");
        mark.SortingLayer = "Enemies";
        mark.Order = 30;
        mark.Transform.LocalScale = new Vector2(0.5f);
        mark.Transform.TweenScale(0.7f, 0.5f).Loops(-1, pingPong: true);
        return mark;
    }

    /// <summary>Sets up the shield. The boss knows all of its parts by now.</summary>
    protected override void Start()
    {
        foreach (BossPart part in Boss.ChildParts)
        {
            if (part.IsShieldGenerator && !Generators.Contains(part))
                AddGenerator(part);
        }
        Shield
            .Get<OrdinaryDamageBlocker>()
            ?.Targets = [.. Boss.ChildParts.Where(static part => !part.IsShieldGenerator)];
        if (!IsUpAtStart)
            return;
        SetRaised(true);
        Tween.Delay(HintDelay, static () => FirstTimeHint.Show("KnowsBossShield", "boss_hint_shield"), this);
    }

    public void SetRaised(bool isUp)
    {
        Shield.SetActive(isUp);
        Boss.BodyAnimator?.SetBool("isShielded", isUp);
    }

    void OnGeneratorDeath(BossPart generator)
    {
        Generators.Remove(generator);
        if (Generators.Count > 0)
            return;
        if (Shield.IsActiveSelf)
            Break();
        SetRaised(false);
    }

    void Break()
    {
        Destroyed.Raise();
        generatorMarks.ForEach(static mark => mark.GameObject.Destroy());
        generatorMarks.Clear();
        Explosions.Play("OrangeBurst", Transform.Position, scale: 1.6f);
        SoundManager.Instance.PlayEffect("shield-off");
        BulletSweep.StartAt(Transform.Position);
        Boss.ApplyStun(LossStunSeconds);
    }
}
