using System.Globalization;

namespace Vantorix.Game;

/// <summary>The damage of a critical hit, which rises from the point of impact.</summary>
public class CriticalHitText : Component
{
    const float RiseHeight = 1;
    const float RiseSeconds = 0.7f;
    const float MinInterval = 0.12f;

    static double lastShownTime;

    static CriticalHitText() => World.OnReset(static () => lastShownTime = 0);

    /// <summary>
    /// Skips hits that follow each other closely, because fast guns would fill the screen with numbers.
    /// </summary>
    public static void Show(float damage, Vector2 position)
    {
        if (Time.Now - lastShownTime is >= 0 and < MinInterval)
            return;
        lastShownTime = Time.Now;
        Vector2 offset = new(GameRandom.Range(-0.2f, 0.2f), 0.2f);
        Pools
            .Spawn<CriticalHitText>("Battle/CriticalHitText", position + offset)
            .RiseAndFade(damage.ToString("0", CultureInfo.InvariantCulture));
    }

    public void RiseAndFade(string text)
    {
        WorldText label = Get<WorldText>()!;
        Tweens.StopAll(label);
        label.Value = "!" + text;
        label.Color = label.Color.WithAlpha(1);
        label.TweenAlpha(0, RiseSeconds).Ease(Ease.InCubic);
        Transform
            .TweenPosition(Transform.Position + new Vector2(0, RiseHeight), RiseSeconds)
            .OnComplete(() => Pools.Despawn(GameObject));
    }
}
