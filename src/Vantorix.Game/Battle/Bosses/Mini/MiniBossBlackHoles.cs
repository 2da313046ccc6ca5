using System.Collections;

namespace Vantorix.Game;

/// <summary>Opens two black holes in the lower part of the field, one on each side.</summary>
public class MiniBossBlackHoles : Component
{
    public GameObject? fxAttack1;
    public GameObject? fxAttack2;
    public float cooldownAtt = 4;
    public Animator? anim;
    public Vector2 posSpawn;

    protected override void OnEnable()
    {
        if (Get<Enemy>() is { } enemy)
            MiniBoss.ScaleHealth(enemy);
        StartRoutine(Trap());
    }

    IEnumerator Trap()
    {
        while (true)
        {
            yield return Wait.Seconds(cooldownAtt);
            yield return Wait.Until(() => Get<Enemy>() is not { isFireHeld: true });
            anim?.SetBool("isAttack", true);
            yield return Wait.Seconds(0.5f);
            Show(true);
            yield return Wait.Seconds(0.5f);
            Open(-3.5f, 0);
            yield return Wait.Seconds(0.5f);
            Open(0, 3.5f);
            anim?.SetBool("isAttack", false);
            Invoke(Hide, 2);
        }
    }

    void Open(float fromX, float toX)
    {
        posSpawn = new Vector2(Rng.Range(fromX, toX), Rng.Range(-6.5f, -3));
        Pools.Spawn("BlackHole", posSpawn);
    }

    void Hide() => Show(false);

    void Show(bool isOn)
    {
        fxAttack1?.SetActive(isOn);
        fxAttack2?.SetActive(isOn);
    }
}
