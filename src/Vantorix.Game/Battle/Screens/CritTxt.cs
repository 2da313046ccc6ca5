using System.Globalization;

namespace Vantorix.Game;

/// <summary>The damage of a critical hit, which rises from the point of impact.</summary>
public class CritTxt : Component
{
    const float RiseHeight = 1;
    const float Seconds = 0.7f;
    const float MinInterval = 0.12f;

    static double last;

    static CritTxt() => World.OnReset(static () => last = 0);

    /// <summary>
    /// Skips hits that follow each other closely, because fast guns would fill the screen with numbers.
    /// </summary>
    public static void Show(float damage, Vector2 position)
    {
        if (Time.Now - last is >= 0 and < MinInterval)
            return;
        last = Time.Now;
        Vector2 offset = new(Rng.Range(-0.2f, 0.2f), 0.2f);
        Pools.Spawn<CritTxt>("CritTxt", position + offset).SetText(damage.ToString("0", CultureInfo.InvariantCulture));
    }

    public void SetText(string txt)
    {
        TextMesh mesh = Get<TextMesh>()!;
        Tweens.KillAll(mesh);
        mesh.Value = "!" + txt;
        mesh.Color = mesh.Color.WithAlpha(1);
        mesh.TweenAlpha(0, Seconds).Ease(Ease.InCubic);
        Transform
            .TweenPosition(Transform.Position + new Vector2(0, RiseHeight), Seconds)
            .OnComplete(() => Pools.Despawn(GameObject));
    }
}
