using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Destroys a large object in waves. Each wave has one large explosion, and a small one for every piece that flies off.
/// </summary>
public class GradualDestruction : Component
{
    const float PieceLifetime = 4;

    public DestructionWave[] Waves = [];

    // Least and greatest spin and push of a piece. Like all wreckage, some pieces then fly up to 30 percent slower.
    public float[] PieceSpinRange = [2, 3];
    public float[] PieceForceRange = [6, 8];
    public float PieceGravity = 1;

    public Signal Finished { get; } = new();

    /// <summary>Starts the destruction. It runs on the battle, so that it continues after the object is gone.</summary>
    public void StartExploding()
    {
        if (BattleManager.Instance is { } battle)
            battle.StartRoutine(Explode(Transform.Position));
    }

    IEnumerator Explode(Vector2 middle)
    {
        // Copies of the pieces fly off, because the pool may reuse the object in the next moment.
        List<(DestructionWave Wave, List<GameObject> Pieces)> waves = [];
        foreach (DestructionWave wave in Waves)
        {
            List<GameObject> pieces = [.. wave.Pieces.Where(static piece => piece.IsActive).Select(CopyPiece)];
            waves.Add((wave, pieces));
        }
        foreach ((DestructionWave wave, List<GameObject> pieces) in waves)
        {
            GameRandom.Shuffle(pieces);
            if (wave.BigExplosion != "")
                Explosions.Play(wave.BigExplosion, middle, scale: wave.BigExplosionSize);
            foreach (GameObject piece in pieces)
            {
                ThrowOffPiece(piece, wave);
                yield return Wait.Seconds(wave.PieceDelayRange.GetRandomFloatWithin());
            }
        }
        Finished.Raise();
    }

    static GameObject CopyPiece(GameObject piece)
    {
        GameObject copy = Templates.Clone(piece);
        copy.Transform.SetParent(null);
        copy.Transform.Place(piece.Transform.Position, piece.Transform.Rotation);
        copy.Transform.LocalScale = piece.Transform.WorldScale;
        return copy;
    }

    void ThrowOffPiece(GameObject piece, DestructionWave wave)
    {
        if (!piece.Exists())
            return;
        if (wave.SmallExplosion != "")
            Explosions.Play(wave.SmallExplosion, piece.Transform.Position);
        if (wave.SmallExplosionSounds.Length > 0)
            SoundManager.Instance.PlayEffect(GameRandom.Pick(wave.SmallExplosionSounds), 1, 0.05f);
        Vector2 direction = Wreckage.PickUpwardDirection();
        float force = Wreckage.VaryForce(PieceForceRange.GetRandomFloatWithin());
        Wreckage.Throw(piece, direction * force, PieceSpinRange, PieceGravity);
        piece.ShrinkAway(PieceLifetime);
    }
}

public class DestructionWave
{
    public GameObject[] Pieces = [];

    /// <summary>Least and greatest seconds between two pieces.</summary>
    public float[] PieceDelayRange = [0, 0];
    public string BigExplosion = "";
    public float BigExplosionSize = 2;
    public string SmallExplosion = "";
    public string[] SmallExplosionSounds = [];
}
