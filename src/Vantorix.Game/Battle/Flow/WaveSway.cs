namespace Vantorix.Game;

/// <summary>One formation of a wave. It rocks gently once the last of its enemies has taken its place.</summary>
public sealed class WaveSway : Component
{
    const float Width = 0.42f, LeastWidth = 0.15f, Height = 0.2f, Seconds = 5, SecondsToSwell = 2;

    /// <summary>Enemies that are still on their way to the field.</summary>
    public int ToCome;

    Vector2 home;
    float time, width;

    protected override void Wake() => home = Transform.LocalPosition;

    protected override void Update()
    {
        // Ways in end at fixed places: the formation would shear if it moved before.
        if (time == 0 && !IsInPlace)
            return;
        if (time == 0)
            width = MoveWave.Room(Transform, LeastWidth, Width);
        time += Time.Delta * GameManager.formationPace;
        float swell = Math.Min(1, time / SecondsToSwell), turn = time / Seconds * MathF.Tau;
        Transform.LocalPosition = home + swell * new Vector2(width * MathF.Sin(turn), Height * MathF.Sin(2 * turn));
    }

    /// <summary>All of them have come, and stand.</summary>
    public bool IsInPlace
    {
        get
        {
            if (ToCome > 0)
                return false;
            for (int i = 0; i < Transform.ChildCount; i++)
            {
                if (Transform.Child(i).GameObject.Get<EnemyFly>() is { IsThere: false })
                    return false;
            }
            return true;
        }
    }
}
