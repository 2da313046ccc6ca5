using System.Collections;

namespace Vantorix.Game;

/// <summary>Opens two black holes in the lower part of the field, one on each side.</summary>
public class MiniBossBlackHoles : Component
{
    public GameObject? AttackEffect1;
    public GameObject? AttackEffect2;
    public float AttackInterval = 4;
    public Animator? Animator;
    public Vector2 HolePosition;

    protected override void OnEnable()
    {
        if (Get<Enemy>() is { } enemy)
            MiniBossHealth.ScaleToDifficulty(enemy);
        StartRoutine(AttackLoop());
    }

    IEnumerator AttackLoop()
    {
        while (true)
        {
            yield return Wait.Seconds(AttackInterval);
            yield return Wait.Until(() => Get<Enemy>() is not { IsFireHeld: true });
            Animator?.SetBool("isAttack", true);
            yield return Wait.Seconds(0.5f);
            Show(true);
            yield return Wait.Seconds(0.5f);
            OpenHole(-3.5f, 0);
            yield return Wait.Seconds(0.5f);
            OpenHole(0, 3.5f);
            Animator?.SetBool("isAttack", false);
            CallLater(Hide, 2);
        }
    }

    void OpenHole(float fromX, float toX)
    {
        HolePosition = new Vector2(GameRandom.Range(fromX, toX), GameRandom.Range(-6.5f, -3));
        Pools.Spawn("Enemies/BlackHole", HolePosition);
    }

    void Hide() => Show(false);

    /// <summary>Switches the attack's effects at the mini-boss on or off.</summary>
    void Show(bool isOn)
    {
        AttackEffect1?.SetActive(isOn);
        AttackEffect2?.SetActive(isOn);
    }
}
