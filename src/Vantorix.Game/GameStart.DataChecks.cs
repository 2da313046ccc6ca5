using System.Reflection;

namespace Vantorix.Game;

// What "./play --check-data" checks in this game, in addition to what the engine checks in any game.
public static partial class GameStart
{
    /// <summary>
    /// Tells the data check about methods that accept a name without its folder, and about fields that contain names.
    /// It finds other names in the code by itself.
    /// </summary>
    static void RegisterNames()
    {
        NamesInCode.Register(
            typeof(BattleEffects),
            label: "effect",
            IsEffectName,
            nameof(BattleEffects.Spawn),
            nameof(BattleEffects.PlayImpact)
        );
        NamesInCode.Register(typeof(Explosions), label: "effect", IsEffectName, nameof(Explosions.Play));
        DataCheck.RegisterNameFields("Template", static name => IsEffectName(name) || BulletLooks.Find(name) != null);
        DataCheck.RegisterNameFields("Sound", Audio.HasClip);
    }

    static void RegisterDataChecks()
    {
        DataCheck.Register("popups", FindMissingPopups);
        DataCheck.Register("fields of screens", FindEmptyFields);
        DataCheck.Register("preloaded templates", TemplatePreloader.FindMissingTemplates);
        TableCheck.Register();
        DataCheck.Register("enemies", EnemyLook.FindMissingSprites);
        DataCheck.Register("home", HomeEntries.FindErrors);
        DataCheck.Register("matches", MatchEntries.FindErrors);
        DataCheck.Register("planets", Planet.FindErrors);
        DataCheck.Register("pilots", PilotBook.FindErrors);
        DataCheck.Register("tech", TechTree.FindErrors);
        DataCheck.Register("items", ItemInfo.FindErrors);
        DataCheck.Register("roguelite skills", SkillBook.FindErrors);
        DataCheck.Register("achievements", AchievementManager.FindErrors);
        DataCheck.Register("tables", TableRowsAttribute.FindMissingRows);
    }

    static bool IsEffectName(string name) => Templates.Exists(name) || Templates.Exists("OneShotExplosions/" + name);

    static IEnumerable<string> FindMissingPopups() =>
        from type in typeof(GameStart).Assembly.GetTypes()
        where
            type is { IsAbstract: false, BaseType.IsGenericType: true }
            && type.BaseType.GetGenericTypeDefinition() == typeof(SingletonPopup<>)
        where !Templates.Exists("Popups/" + type.Name)
        select $"Popups/{type.Name}.xml is missing; the popup {type.Name} needs this template";

    /// <summary>
    /// Returns the objects and components that a popup or scene needs, but its template does not set. It would fail
    /// when it opens.
    /// </summary>
    static IEnumerable<string> FindEmptyFields()
    {
        NullabilityInfoContext nullability = new();
        foreach (string path in Assets.ListFiles("Popups", ".xml").Concat(Assets.ListFiles("Scenes", ".xml")))
        {
            GameObject screen = Templates.Create(path, active: false);
            foreach (Component component in screen.GetAllInChildren<Component>(inactive: true))
            {
                foreach (FieldInfo field in component.GetType().GetFields())
                {
                    bool isPart =
                        field.FieldType == typeof(GameObject) || field.FieldType.IsSubclassOf(typeof(Component));
                    if (
                        isPart
                        && field.GetValue(component) == null
                        && nullability.Create(field).ReadState == NullabilityState.NotNull
                    )
                        yield return $"{path}.xml: {component.GetType().Name} needs the field {field.Name}";
                }
            }
            screen.DestroyNow();
        }
    }
}
