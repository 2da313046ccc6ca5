using System.Collections;

namespace Vantorix.Game;

/// <summary>Something large goes to pieces in waves: a great explosion for each, and a small one for every piece that flies off.</summary>
public class MGRandomExpDestruction : Component
{
    const float PiecesLast = 4;

    public MGExpDelayRange[] pieceArrays = [];
    public float[] expTorque = [2, 3], expForce = [6, 8];
    public float expGrav = 1;

    /// <summary>Copies fly, so that what comes from a pool is whole again the next time.</summary>
    public bool cloneObjects = true, invulWhileShaking;

    public Signal onFinishCallback { get; } = new();

    /// <summary>Goes on though the object itself is gone by now.</summary>
    public void StartExploding()
    {
        if (GameManager.Instance is { } battle)
            battle.StartRoutine(Explode(Transform.Position));
    }

    IEnumerator Explode(Vector2 middle)
    {
        // Copied at once: the next moment the object may be on its way as another.
        List<(MGExpDelayRange Wave, List<GameObject> Pieces)> waves =
            [.. pieceArrays.Select(wave => (wave, wave.pieces.Where(static piece => piece.Active).Select(Loosen).ToList()))];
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
                BreakOff(piece, wave);
                yield return Wait.Seconds(wave.delayRange.GetRandomWithin());
            }
        }
        onFinishCallback.Raise();
    }

    GameObject Loosen(GameObject piece)
    {
        if (!cloneObjects)
            return piece;
        GameObject copy = Templates.Clone(piece);
        copy.Transform.SetParent(null);
        copy.Transform.Place(piece.Transform.Position, piece.Transform.Rotation);
        copy.Transform.LocalScale = piece.Transform.WorldScale;
        return copy;
    }

    void BreakOff(GameObject piece, MGExpDelayRange wave)
    {
        if (!piece.IsAlive())
            return;
        if (wave.psSmallExp != "")
            GameManager.PlayOneShotExplosion(wave.psSmallExp, piece.Transform.Position, false, 1);
        if (wave.acSmallExp.Length > 0)
            SoundManager.Instance.PlaySoundFx(Rng.Pick(wave.acSmallExp), 1, 0.05f);
        if (wave.shakeSmall)
            CameraFollow.Instance?.ShakeContainer(0.3f, 0.2f, 10, 90, false, true);
        Wreckage.Throw(piece, Wreckage.UpAndAside() * Wreckage.Force(expForce.GetRandomWithin()), expTorque, expGrav);
        piece.ShrinkAway(PiecesLast);
    }
}

/// <summary>One wave of a break-up: its pieces, the time between two of them, and what is seen and heard.</summary>
public class MGExpDelayRange
{
    public GameObject[] pieces = [];
    public float[] delayRange = [0, 0];
    public string psBigExp = "", acBigExp = "", psSmallExp = "";
    public float bigSize = 2;
    public string[] acSmallExp = [];
    public bool shakeBig, shakeSmall;
}
