using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows the equipped super wing. Its two halves unfold when it appears, and then beat gently.</summary>
public sealed class WingBeat : Component
{
    const float UnfoldSeconds = 0.25f;
    const float WingScale = 0.875f;

    /// <summary>Distance from the centre to the wing tips, from which icy wings shed snow.</summary>
    public const float TipDistance = 0.68f;

    public GameObject[] FrostEffects = [];

    float age;

    protected override void OnEnable()
    {
        bool isIcy = BattleEquipment.Wing is SuperWing.Seraph or SuperWing.Infinity or SuperWing.FireAndIce;
        foreach (GameObject effect in FrostEffects)
            effect.SetActive(isIcy);
        int wing = Math.Clamp(BattleEquipment.Wing, SuperWing.Nova, SuperWing.Predator);
        if (Get<SpriteRenderer>() is { } renderer)
            renderer.Sprite = Sprite.Load($"wings/wing-{wing:00}");
        age = 0;
        ScaleWings();
    }

    protected override void Update()
    {
        age += Time.Delta;
        ScaleWings();
    }

    void ScaleWings()
    {
        float spread = Math.Max(0.05f, Easing.Evaluate(Ease.OutBack, Math.Min(1, age / UnfoldSeconds)));
        float beat = MathF.Sin(age * 5);
        Transform.LocalScale = new Vector2(spread * (1 + 0.04f * beat), 1 - 0.02f * beat) * WingScale;
    }
}
