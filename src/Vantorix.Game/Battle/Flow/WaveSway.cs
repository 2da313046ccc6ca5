namespace Vantorix.Game;

/// <summary>Rocks a formation gently once the last of its enemies has taken its place.</summary>
public sealed class WaveSway : Component
{
    const float Width = 0.32f, Height = 0.12f, Seconds = 5, SecondsToSwell = 2;

    SpawnEnemy wave = null!;
    Vector2 home;
    float time;

    protected override void Wake()
    {
        wave = Get<SpawnEnemy>()!;
        home = Transform.LocalPosition;
    }

    protected override void Update()
    {
        // Ways in end at fixed places: the formation would shear if it moved before.
        if (time == 0 && !AllInPlace())
            return;
        time += Time.Delta;
        float swell = Math.Min(1, time / SecondsToSwell), turn = time / Seconds * MathF.Tau;
        Transform.LocalPosition = home + swell * new Vector2(Width * MathF.Sin(turn), Height * MathF.Sin(2 * turn));
    }

    bool AllInPlace()
    {
        if (!wave.AllSent)
            return false;
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).GameObject.Get<EnemyFly>() is { IsThere: false })
                return false;
        }
        return true;
    }
}
