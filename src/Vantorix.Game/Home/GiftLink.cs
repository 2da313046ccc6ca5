using System.Collections;

namespace Vantorix.Game;

/// <summary>A link that has opened the game can carry the code of a gift: "--gift CODE", or the whole link as the system hands it over.</summary>
public static class GiftLink
{
    const float BeforeGift = 1;

    static string code = "";

    static GiftLink() => World.OnReset(static () => code = "");

    public static void Follow(string link) => code = link.TrimEnd('/').Split('/', '=')[^1];

    /// <summary>The first home screen gives it, once nothing else is open there; without a server the next one does.</summary>
    public static void Claim(HomeController home)
    {
        if (code != "")
            home.StartRoutine(Ask(home));
    }

    static IEnumerator Ask(HomeController home)
    {
        yield return Wait.RealSeconds(BeforeGift);
        yield return Wait.Until(() => home.IsIdle);
        string asked = code;
        code = "";
        GameRequests.mGiftCodeRequest.Request(asked, rewards =>
        {
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimDeepLink(asked, rewards.BindingToken);
            MGRoutineHost.StartCor(Tell(rewards));
        }, reason =>
        {
            ToastManager.instance.Show(Say(reason));
            if (reason == GetGiftCodeRequest.NoServer)
                code = asked;
        });
    }

    /// <summary>The gift of the day may have come before the server's answer. Who has flown off meanwhile reads of it at home again, not over his battle.</summary>
    internal static IEnumerator Tell(RewardList rewards)
    {
        yield return Wait.Until(static () => HomeController.instanceExists && HomeController.Instance.IsAtRest);
        UIRewardAll.instance.Show(rewards);
    }
}
