using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Companions of the world boss. At regular intervals, one of three mini-bosses plunges down on its side of the field,
/// stays there for a moment and flies back. A shadow and a lane warn the player.
/// </summary>
public sealed class BossDivers : Component
{
    const float SecondsBetweenDives = 20;
    const float WarningSeconds = 2.4f;
    const float PlungeSeconds = 1.4f;
    const float StaySeconds = 2;
    const float HiddenY = 9.8f;
    const float PlungeY = -4.2f;

    public GameObject[] Divers = [];
    public GameObject Shadow = null!;

    protected override void Start() => StartRoutine(RunDives());

    static bool IsBossDefeated =>
        BattleManager.Instance.ClanBossController is not { HasFallenApart: false, IsPlayingDeathAnimation: false };

    protected override void Update()
    {
        if (IsBossDefeated)
            GameObject.SetActive(false);
    }

    IEnumerator RunDives()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenDives);
            GameObject diver = Divers[GameRandom.Range(0, Divers.Length)];
            float x = diver.Transform.Position.X;
            Shadow.Transform.Position = new Vector2(x, PlungeY);
            Shadow.SetActive(true);
            SoundManager.Instance.PlayEffect("warning", side: SoundManager.PanOf(Shadow.Transform.Position));
            yield return Wait.Seconds(WarningSeconds);
            diver.Transform.Position = new Vector2(x, HiddenY);
            diver.SetActive(true);
            SoundManager.Instance.PlayEffect("boss-leap", side: SoundManager.PanOf(Shadow.Transform.Position));
            diver.Transform.TweenPosition(new Vector2(x, PlungeY), PlungeSeconds).Ease(Ease.InQuad);
            yield return Wait.Seconds(PlungeSeconds);
            Shadow.SetActive(false);
            SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.PanOf(Shadow.Transform.Position));
            BattleCamera.Instance?.ShakeContainer(0.25f, 0.25f, 10, 90, false, true);
            yield return Wait.Seconds(StaySeconds);
            diver.Transform.TweenPosition(new Vector2(x, HiddenY), PlungeSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(PlungeSeconds);
            diver.SetActive(false);
        }
    }
}
