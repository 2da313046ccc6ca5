/*
 * Feeds two kinds of checks at startup: string arguments in code that name an asset, and the
 * game's data tables. RegisterAll runs RegisterNames through its list of registrations, and
 * RegisterNames hands over method references together with a label for each kind of name or data.
 * IsEffect and MissingPopups are the two rules written here; the others belong to the classes they
 * check.
 */
namespace Vantorix.Game;

public static partial class GameStart
{
    /// <summary>
    /// Registers the data checks, and the methods whose arguments are names of templates, effects, sounds or scenes.
    /// </summary>
    static void RegisterNames()
    {
        NamesInCode.Register(typeof(PoolUtils), "template", Templates.Exists, nameof(PoolUtils.Spawn));
        NamesInCode.Register(
            typeof(SkarvelObjectPool),
            "template",
            Templates.Exists,
            nameof(SkarvelObjectPool.GetPooledObject)
        );
        NamesInCode.Register(
            typeof(BattleEffects),
            "effect",
            IsEffect,
            nameof(BattleEffects.Spawn),
            nameof(BattleEffects.Impact)
        );
        NamesInCode.Register(typeof(GameManager), "effect", IsEffect, nameof(GameManager.PlayOneShotExplosion));
        NamesInCode.Register(
            typeof(SoundManager),
            "sound",
            Audio.HasClip,
            nameof(SoundManager.PlaySoundUI),
            nameof(SoundManager.PlaySoundFx),
            nameof(SoundManager.PlayMusic)
        );
        NamesInCode.Register(typeof(WaitScene), "scene", Scenes.Exists, nameof(WaitScene.LoadScene));
        DataCheck.Register("popups", MissingPopups);
        TableCheck.Register();
        DataCheck.Register("home", HomeEntries.FindErrors);
        DataCheck.Register("matches", MatchEntries.FindErrors);
        DataCheck.Register("pilots", PilotBook.FindErrors);
        DataCheck.Register("tech", TechTree.FindErrors);
        DataCheck.Register("items", ItemInfo.FindErrors);
        DataCheck.Register("ships", ByShipAttribute.FindMissingRows);
    }

    /// <summary>
    /// Accepts a full template path or a short name, so "Spark" passes if "Spark" or
    /// "OneShotExplosions/Spark" exists.
    /// </summary>
    static bool IsEffect(string name) => Templates.Exists(name) || Templates.Exists("OneShotExplosions/" + name);

    /// <summary>
    /// Compares only the direct base class, and tests IsGenericType first because
    /// GetGenericTypeDefinition throws on other types. CostumePopup, for example, needs
    /// "PopUps/CostumePopup".
    /// </summary>
    static IEnumerable<string> MissingPopups() =>
        from type in typeof(GameStart).Assembly.GetTypes()
        where
            type is { IsAbstract: false, BaseType.IsGenericType: true }
            && type.BaseType.GetGenericTypeDefinition() == typeof(SingletonPopup<>)
        where !Templates.Exists("PopUps/" + type.Name)
        select $"PopUps/{type.Name}.xml is missing; the popup {type.Name} needs this template";
}
