namespace Vantorix.Game;

/// <summary>Throws off pieces of destroyed objects, which fly, spin and shrink away.</summary>
static class Wreckage
{
    const float FinalScale = 0.001f;

    /// <summary>Detaches a piece from its object, and gives it a push and a spin.</summary>
    public static PhysicsBody Throw(GameObject piece, Vector2 push, float[] spinRange, float gravity)
    {
        piece.Transform.SetParent(null);
        piece.SetActive(true);
        piece.GetAllInChildren<Animator>().ForEach(static animation => animation.Enabled = false);
        PhysicsBody body = piece.GetOrAdd<PhysicsBody>();
        body.GravityScale = gravity;
        body.ApplyImpulse(push);
        body.ApplySpinImpulse(RandomizeSign(spinRange.GetRandomFloatWithin()));
        return body;
    }

    /// <summary>Blows a piece off its object. It then shrinks away.</summary>
    /// <param name="push">Added to the random upward direction in which it flies.</param>
    /// <param name="spinRange">Least and greatest spin; from 2 to 3 if unset.</param>
    public static void BlowAway(
        GameObject piece,
        Vector2 push,
        float force = 4,
        float[]? spinRange = null,
        float gravity = 0.1f,
        float shrinkSeconds = 2
    )
    {
        Throw(piece, (push + PickUpwardDirection()) * VaryForce(force), spinRange ?? [2, 3], gravity);
        piece.ShrinkAway(shrinkSeconds);
    }

    public static Tween ShrinkAway(this GameObject piece, float seconds) =>
        piece
            .Transform.TweenScale(FinalScale * piece.Transform.LocalScale, seconds)
            .Ease(Ease.InQuad)
            .OnComplete(() => piece.Destroy());

    public static float RandomizeSign(float value) => GameRandom.Fraction < 0.5f ? value : -value;

    /// <summary>Returns a random direction, upwards to the left or to the right.</summary>
    public static Vector2 PickUpwardDirection() =>
        new(RandomizeSign(GameRandom.Range(0.5f, 1)), GameRandom.Range(0.5f, 1));

    /// <summary>Varies a force at random, because the pieces of one explosion should not be equally fast.</summary>
    public static float VaryForce(float force) => force * GameRandom.Range(0.7f, 1);
}
