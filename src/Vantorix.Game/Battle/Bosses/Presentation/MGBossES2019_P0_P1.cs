namespace Vantorix.Game;

/// <summary>
/// Removes a boss's wings in five steps, one per call from its animation. Three wings tear off one by one, energy
/// builds up, and an explosion throws off the rest.
/// </summary>
public class MGBossES2019_P0_P1 : Component
{
    const int SingleWings = 3;

    public MGAnimEvent animEvent = null!;
    public List<GameObject> wings = [];

    /// <summary>Destroyed by the explosion.</summary>
    public List<GameObject> destroyObjs = [];
    public ParticleSystem? psCharge;
    public ParticleSystem? psExplosion;
    public ParticleSystem? psDetach;
    public string acDetach = "explosion-medium";
    public string acExplode = "explosion-boss";
    public string acStarFish = "boss-laugh";

    /// <summary>The boss's <see cref="MGAnimEvent.idleRange"/> after the explosion; empty keeps the old one.</summary>
    public int[] idleRange = [3, 3];
    public int index;

    public void Next()
    {
        int step = index++;
        if (step < SingleWings)
        {
            DetachRandomWing();
        }
        else if (step == SingleWings)
        {
            psCharge?.Play();
        }
        else if (step == SingleWings + 1)
        {
            psCharge?.Stop();
            ThrowOffTheRest();
        }
    }

    public void DetachRandomWing()
    {
        if (wings.Count == 0)
            return;
        GameObject wing = Rng.Pick(wings);
        wings.Remove(wing);
        if (psDetach != null)
            psDetach.Transform.Position = wing.Transform.Position;
        SoundManager.Instance.PlaySoundFx(acDetach);
        Explode(psDetach, [wing]);
    }

    void ThrowOffTheRest()
    {
        SoundManager.Instance.PlaySoundFx(acExplode);
        SoundManager.Instance.PlaySoundFx(acStarFish);
        Explode(psExplosion, wings);
        wings.Clear();
        destroyObjs.ForEach(static gameObject => gameObject.Destroy());
        if (idleRange.Length == 2)
            animEvent.idleRange = idleRange;
        CameraFollow.Instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);
    }

    void Explode(ParticleSystem? effect, List<GameObject> pieces)
    {
        effect?.Play();
        foreach (GameObject piece in pieces.Where(static piece => piece.IsAlive() && piece.Active))
            animEvent.BlowAway(piece, new Vector2(MathF.Sign(piece.Transform.Position.X - Transform.Position.X), 0));
    }
}
