namespace Vantorix.Game;

/// <summary>How anything breaks: its pieces fly, spin and shrink away.</summary>
static class Wreckage
{
    const float Gone = 0.001f;

    /// <summary>From then on the piece belongs to nobody.</summary>
    public static Body Throw(GameObject piece, Vector2 push, float[] torque, float gravity)
    {
        piece.Transform.SetParent(null);
        piece.SetActive(true);
        piece.GetAllInChildren<Animator>().ForEach(static animation => animation.Enabled = false);
        Body body = piece.GetOrAdd<Body>();
        body.GravityScale = gravity;
        body.Push(push);
        body.Twist(Either(torque.GetRandomWithin()));
        return body;
    }

    public static Tween ShrinkAway(this GameObject piece, float seconds) =>
        piece.Transform.TweenScale(Gone * piece.Transform.LocalScale, seconds).Ease(Ease.InQuad).OnComplete(() => piece.Destroy());

    public static float Either(float size) => Rng.Value < 0.5f ? size : -size;

    /// <summary>Somewhere to the left or right, and up.</summary>
    public static Vector2 UpAndAside() => new(Either(Rng.Range(0.5f, 1)), Rng.Range(0.5f, 1));

    /// <summary>Pieces of one blow are not equally quick.</summary>
    public static float Force(float force) => force * Rng.Range(0.7f, 1);
}
