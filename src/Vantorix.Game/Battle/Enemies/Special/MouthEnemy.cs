using System.Collections;

namespace Vantorix.Game;

/// <summary>Spits out volleys of small mouths, which are destroyed together with it.</summary>
public sealed class MouthEnemy : Component
{
    const float VolleyDelay = 3;
    const float OpeningSeconds = 1;

    /// <summary>Number of the <see cref="MouthKind"/> of the small mouths.</summary>
    public int SmallMouthKind = 1;
    public Transform SpitPoint = null!;

    public int MouthsPerVolley = 2;

    /// <summary>Number of small mouths that it spits in its life. At least one volley is always spat.</summary>
    public int MaxMouths = 6;

    public Animator? Animator;
    public List<SmallMouth> SmallMouths = [];

    protected override void OnEnable()
    {
        SmallMouths = [];
        StartRoutine(SpitAll());
    }

    IEnumerator SpitAll()
    {
        int spatMouths = 0;
        do
        {
            yield return Wait.Seconds(VolleyDelay);
            Animator?.SetTrigger("isAttack");
            yield return Wait.Seconds(OpeningSeconds);
            for (int i = 0; i < MouthsPerVolley; i++)
                SpitMouth();
            spatMouths += MouthsPerVolley;
        } while (MouthsPerVolley > 0 && spatMouths + MouthsPerVolley <= MaxMouths);
    }

    public void SpitMouth()
    {
        string template = SmallMouthKind == 1 ? "Enemies/SmallMouth" : "Enemies/SmallMouth" + SmallMouthKind;
        SmallMouths.Add(Pools.Spawn<SmallMouth>(template, SpitPoint.Position));
    }

    protected override void OnDisable() => SmallMouths.ForEach(static mouth => mouth.DespawnWithEffect());
}
