using System.Collections;

namespace Vantorix.Game;

/// <summary>Blows a ring of parts off a boss, each of them outwards, and can stun the boss.</summary>
public class MGRingBlowPhysic : Component
{
    const float PieceLifetime = 2.5f;

    public GameObject[] pieces = [];
    public float[] expTorque = [2, 3];
    public float expForce = 4;
    public float expGrav;

    /// <summary>Whether the pieces fly off in random directions instead of each in its own up direction.</summary>
    public bool isNonCircle;
    public bool isBlownOnEnable;
    public float blowDelay;
    public ParticleSystem? psBlow;
    public string acInit = "";
    public string acBlow = "explosion-large";
    public GameObject[] deactivateObjs = [];
    public MGBossController? owner;

    /// <summary>Seconds for which the boss is stunned; 0 for no stun.</summary>
    public float stunDuration;

    protected override void OnEnable()
    {
        if (isBlownOnEnable)
            Blow();
    }

    public void Blow()
    {
        if (stunDuration > 0)
            owner?.ApplyStun(stunDuration);
        if (acInit != "")
            SoundManager.Instance.PlaySoundFx(acInit);
        StartRoutine(BlowOffPieces());
    }

    IEnumerator BlowOffPieces()
    {
        yield return Wait.Seconds(blowDelay);
        psBlow?.Play();
        SoundManager.Instance.PlaySoundFx(acBlow);
        Array.ForEach(deactivateObjs, static part => part.SetActive(false));
        foreach (GameObject piece in pieces.Where(Alive.IsAlive))
        {
            Vector2 direction = isNonCircle
                ? new Vector2(Wreckage.RandomSign(Rng.Range(0.5f, 1)), Wreckage.RandomSign(Rng.Range(0.5f, 1)))
                : piece.Transform.Up;
            Wreckage.Throw(piece, direction * Wreckage.Force(expForce), expTorque, expGrav);
            piece.ShrinkAway(PieceLifetime);
        }
        pieces = [];
    }
}
