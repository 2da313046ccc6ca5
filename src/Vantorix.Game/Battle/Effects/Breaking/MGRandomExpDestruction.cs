using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Destroys a large object in waves. Each wave has one large explosion, and a small one for every piece that flies off.
/// </summary>
public class MGRandomExpDestruction : Component
{
    const float PieceLifetime = 4;

    public MGExpDelayRange[] pieceArrays = [];
    public float[] expTorque = [2, 3];
    public float[] expForce = [6, 8];
    public float expGrav = 1;

    /// <summary>Whether copies of the pieces fly off, so that a pooled object is intact when it is reused.</summary>
    public bool cloneObjects = true;
    public bool invulWhileShaking;

    public Signal onFinishCallback { get; } = new();

    /// <summary>Starts the destruction. It runs on the battle, so that it continues after the object is gone.</summary>
    public void StartExploding()
    {
        if (GameManager.Instance is { } battle)
            battle.StartRoutine(Explode(Transform.Position));
    }

    IEnumerator Explode(Vector2 middle)
    {
        // All pieces are copied first, because the pool may reuse the object in the next moment.
        List<(MGExpDelayRange Wave, List<GameObject> Pieces)> waves = [];
        foreach (MGExpDelayRange wave in pieceArrays)
        {
            List<GameObject> pieces = [.. wave.pieces.Where(static piece => piece.Active).Select(PreparePiece)];
            waves.Add((wave, pieces));
        }
        foreach ((MGExpDelayRange wave, List<GameObject> pieces) in waves)
        {
            Rng.Shuffle(pieces);
            if (wave.psBigExp != "")
                GameManager.PlayOneShotExplosion(wave.psBigExp, middle, false, wave.bigSize);
            if (wave.acBigExp != "")
                SoundManager.Instance.PlaySoundFx(wave.acBigExp);
            if (wave.shakeBig)
                CameraFollow.Instance?.ShakeCamera(invulWhileShaking, 1.2f, 0.5f, 10, 90, false, true);
            foreach (GameObject piece in pieces)
            {
                ThrowOffPiece(piece, wave);
                yield return Wait.Seconds(wave.delayRange.GetRandomWithin());
            }
        }
        onFinishCallback.Raise();
    }

    GameObject PreparePiece(GameObject piece)
    {
        if (!cloneObjects)
            return piece;
        GameObject copy = Templates.Clone(piece);
        copy.Transform.SetParent(null);
        copy.Transform.Place(piece.Transform.Position, piece.Transform.Rotation);
        copy.Transform.LocalScale = piece.Transform.WorldScale;
        return copy;
    }

    void ThrowOffPiece(GameObject piece, MGExpDelayRange wave)
    {
        if (!piece.IsAlive())
            return;
        if (wave.psSmallExp != "")
            GameManager.PlayOneShotExplosion(wave.psSmallExp, piece.Transform.Position, false, 1);
        if (wave.acSmallExp.Length > 0)
            SoundManager.Instance.PlaySoundFx(Rng.Pick(wave.acSmallExp), 1, 0.05f);
        if (wave.shakeSmall)
            CameraFollow.Instance?.ShakeContainer(0.3f, 0.2f, 10, 90, false, true);
        Wreckage.Throw(
            piece,
            Wreckage.RandomUpwardDirection() * Wreckage.Force(expForce.GetRandomWithin()),
            expTorque,
            expGrav
        );
        piece.ShrinkAway(PieceLifetime);
    }
}

/// <summary>One wave of a destruction: its pieces, the delay between them, and its effects and sounds.</summary>
public class MGExpDelayRange
{
    public GameObject[] pieces = [];
    public float[] delayRange = [0, 0];
    public string psBigExp = "";
    public string acBigExp = "";
    public string psSmallExp = "";
    public float bigSize = 2;
    public string[] acSmallExp = [];
    public bool shakeBig;
    public bool shakeSmall;
}
