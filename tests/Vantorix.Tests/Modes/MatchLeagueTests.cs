namespace Vantorix.Tests;

public class MatchLeagueTests
{
    const int Ship = 4, Everyday = 1, ForMatches = 3, Wing = 6;

    /// <summary>Skin of the ship, and the wing, as a match of that kind sees them. Afterwards all is as before.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1, ForMatches)]
    [InlineData(PVPType.PvP1vs1Super, 0)]
    public void A_match_is_flown_with_the_looks_that_were_chosen_for_it(PVPType kind, int skin)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MGEncryptedData.SetInt("SkinActive" + Ship, Everyday);
        ItemManager.SetSkinUsePvP(Ship, ForMatches);
        ItemManager.SetWingUsePvP(Wing);
        ItemManager.CheckSkinUsePvP(false);
        MatchTerms terms = new(kind);
        MatchLeague.Dress(terms);
        MatchLeague.Enter(terms);
        Assert.Equal((skin, Wing), (ItemManager.SkinOf(Ship), ItemManager.indexSuperWing));
        MatchLeague.Leave();
        Assert.Equal((Everyday, false), (ItemManager.SkinOf(Ship), ItemManager.indexSuperWing == Wing));
    }

    /// <summary>There all fly at full strength: it is the one fair match between a beginner and somebody who is far above him.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1Super, true)]
    [InlineData(PVPType.PvP2vs2Super, false)]
    public void A_friend_comes_to_an_equal_match_however_weak_he_is_and_may_fly_it_again(PVPType kind, bool mayCome)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.combatPower = 0;
        MatchTerms terms = new(kind, code: "600001");
        Assert.Equal((mayCome, true, false), (MatchDoor.MissingFor(terms, null) == "", MatchOffer.MissingFor(terms) == "", MatchOffer.MissingFor(terms with { code = "" }) == ""));
    }
}
