namespace Vantorix.Game;

// A shield that holds until the parts that power it are destroyed.
public partial class BossController
{
    const float ShieldLossStunSeconds = 2.5f;

    /// <summary>Seconds until the game explains the shield to a player who has not seen one before.</summary>
    const float ShieldHintDelay = 3;

    /// <summary>Whether the shield goes up at the beginning of the fight.</summary>
    bool startsShielded;

    /// <summary>Shields all other parts until the generators are destroyed.</summary>
    /// <param name="paths">Paths of the generators, relative to the body.</param>
    public void AddShieldGenerators(string[] paths)
    {
        if (paths.Length == 0 || startsShielded || BodyAnimator == null)
            return;
        startsShielded = true;
        ShieldContainer = BodyAnimator.Transform;
        Transform[] generators = [.. paths.Select(path => BodyAnimator.Transform.Find(path)!)];
        foreach (Transform generator in generators)
            generator.GameObject.Get<BossPart>()!.IsShieldGenerator = true;
        BossShield = Templates.Create("Bosses/Common/Shield", parent: ShieldContainer, active: false);
        SpriteRenderer[] marks = [.. generators.Select(MarkGenerator)];
        ShieldDestroyed.Add(() =>
        {
            Array.ForEach(marks, static mark => mark.GameObject.Destroy());
            Explosions.Play("ExplosionSpecial", Transform.Position, scale: 1.6f);
            SoundManager.Instance.PlayEffect("shield-off");
            BulletSweep.StartAt(Transform.Position);
            ApplyStun(ShieldLossStunSeconds);
        });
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

    /// <summary>
    /// Raises the shield. This has to wait for Start: a boss that is created inactive does not know its parts earlier.
    /// </summary>
    void ActivateGeneratorShield()
    {
        if (!startsShielded || ShieldGenerators.Count == 0)
            return;
        BossShield!.Get<OrdinaryDamageBlocker>()!.Targets =
        [
            .. ChildParts.Where(static part => !part.IsShieldGenerator),
        ];
        SetShieldActive(true);
        Tween.Delay(ShieldHintDelay, static () => FirstTimeHint.Show("KnowsBossShield", "boss_shield"), this);
    }
}
