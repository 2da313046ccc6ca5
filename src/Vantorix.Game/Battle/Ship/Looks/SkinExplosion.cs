using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The explosion of a ship into pieces. If the death is undone, the pieces fly back together, and the ship is whole
/// again.
/// </summary>
public sealed class SkinExplosion : Component
{
    const float ExplosionSeconds = 1.5f;
    const float RewindRecordSeconds = 0.75f;
    const float PieceForce = 4;

    /// <summary>Minimum and maximum.</summary>
    static readonly float[] PieceSpinRange = [2, 3];

    /// <summary>Parts that disappear when the ship explodes, and are there again in its next life.</summary>
    public List<GameObject> PartsHiddenByExplosion = [];

    /// <summary>Parts that are copied as flying pieces, starting from their position on the ship.</summary>
    public List<GameObject> PartsThatFlyOff = [];

    /// <summary>Hidden while a death is undone.</summary>
    public GameObject? Body;

    Routine? rewindRoutine;
    bool isRewinding;

    protected override void OnEnable() => ShowHiddenParts(true);

    void ShowHiddenParts(bool isShown) => PartsHiddenByExplosion.ForEach(part => part.SetActive(isShown));

    /// <param name="rewind">Whether the pieces fly back together afterwards.</param>
    public void Explode(bool rewind)
    {
        if (PlayerShip.HasInstance && PlayerShip.Instance.CanDie)
            ShowHiddenParts(false);
        List<PhysicsBody> pieces = [];
        foreach (GameObject part in PartsThatFlyOff)
        {
            if (part.Exists())
                pieces.Add(ThrowPiece(part, rewind));
        }
        if (!rewind)
            return;
        StopRoutine(rewindRoutine);
        rewindRoutine = StartRoutine(Rewind(pieces));
    }

    /// <summary>Throws a copy of a part in a random direction.</summary>
    static PhysicsBody ThrowPiece(GameObject part, bool rewind)
    {
        GameObject piece = Templates.Clone(part);
        piece.Transform.SetParent(null);
        piece.Transform.Position = part.Transform.Position;
        piece.Transform.LocalScale = part.Transform.WorldScale;
        Vector2 direction = new(
            Wreckage.RandomizeSign(GameRandom.Range(0.5f, 1)),
            Wreckage.RandomizeSign(GameRandom.Range(0.5f, 1))
        );
        PhysicsBody thrownPiece = Wreckage.Throw(
            piece,
            direction * Wreckage.VaryForce(PieceForce),
            PieceSpinRange,
            gravity: 0
        );
        if (!rewind)
            piece.ShrinkAway(ExplosionSeconds);
        return thrownPiece;
    }

    /// <summary>Records how the pieces fly away, and plays the recording backwards.</summary>
    IEnumerator Rewind(List<PhysicsBody> pieces)
    {
        SetRewinding(true);
        MovementRecorderGroup recording = GameObject.GetOrAdd<MovementRecorderGroup>();
        recording.SecondsToTurningPoint = RewindRecordSeconds;
        recording.ReplaceRecorders(pieces.Select(static piece => piece.GameObject.Add<MovementRecorder>()));
        recording.StartRecording();
        yield return Wait.Seconds(RewindRecordSeconds);
        recording.PlayBackward(fromEnd: true);
        while (MovementRecorder.IsRewindActive && recording.Recorders.Count > 0)
            yield return null;
        SetRewinding(false);
        ShowHiddenParts(true);
    }

    /// <summary>Hides the ship and makes it unhittable during a rewind, and restores it afterwards.</summary>
    void SetRewinding(bool rewinding)
    {
        if (!rewinding)
            Get<MovementRecorderGroup>()?.DestroyRecordedObjects();
        isRewinding = MovementRecorder.IsRewindActive = rewinding;
        Body?.SetActive(!rewinding);
        if (PlayerShip.HasInstance)
            PlayerShip.Instance.SetHittable(!rewinding);
    }

    /// <summary>A skin that is deactivated during a rewind must turn the ship's collider on again.</summary>
    protected override void OnDisable()
    {
        if (isRewinding)
            SetRewinding(false);
    }
}
