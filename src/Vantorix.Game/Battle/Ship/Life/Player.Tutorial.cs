using System.Collections;

namespace Vantorix.Game;

/// <summary>In the first battle of all nobody loses: the ship is gone for a second and comes back where it was.</summary>
public partial class Player
{
    public bool isDieOnTutorial;

    Routine? mIVibrate;

    public void DieOnTutorial()
    {
        isDieOnTutorial = true;
        mIVibrate?.Stop();
        mIVibrate = GameManager.Instance.StartRoutine(IVibrate());
        PlayDeadExplosion(false);
        savePosition = Transform.Position;
        GameObject.SetActive(false);
        if (Math.Abs(Time.Scale - 0.1f) < 1e-4f)
            RealiveOnTutorial();
        else
            Invoke(nameof(RealiveOnTutorial), 1);
    }

    public IEnumerator IVibrate()
    {
        for (int burst = 0; burst < 2; burst++)
        {
            for (int i = 0; i < 20; i++)
            {
                UIRewardAll.Vibrate(2);
                yield return Wait.Seconds(0.05f);
            }
            yield return Wait.Seconds(0.4f);
        }
    }

    public void RealiveOnTutorial()
    {
        isDieOnTutorial = false;
        Transform.Position = savePosition;
        GameManager.Instance.countMove = 2;
        GameObject.SetActive(true);
        ActiveSafeZone();
    }

    public static bool IsFirstToutorial() =>
        MGEncryptedData.GetInt("firstTutorialPass", 0) == 0 && DecodeData.Get(GAMESTATE.LEVEL, 0) == 0;

    public static void PassFirstToutorial()
    {
        GameContext.Instance.isTutorial = false;
        ItemManager.powerUp = ItemManager.superPower = false;
        ItemManager.numPower = ItemManager.numSuper = 0;
        MGEncryptedData.SetInt("Level", 2);
        DecodeData.Set(GAMESTATE.LEVEL, 2);
        MGEncryptedData.SetInt("firstTutorialPass", 1);
    }
}
