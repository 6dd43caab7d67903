using System.Reflection;
using NV.Engine;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class MissingThingTests
{
    /// <summary>
    /// What a machine works with may never have been there, may be gone by now, or lack what is needed. No action breaks then.
    /// </summary>
    [Theory, InlineData("none"), InlineData("gone"), InlineData("bare")]
    public void Actions_pass_over_what_is_missing(string kind)
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        List<string> faults = [];
        Log.Written += line =>
        {
            if (line.Kind == LogKind.Exception) faults.Add($"{line.Message}\n{line.Trace}");
        };
        var thing = Scenes.Active.Add(new SceneObject(kind));
        if (kind == "gone") thing.Destroy();
        NullabilityInfoContext nullability = new();
        foreach (var type in new[] { typeof(MachineAction), typeof(AudioManager) }.SelectMany(known => known.Assembly.GetTypes())
            .Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsSubclassOf(typeof(MachineAction))
                && type.GetConstructor([]) != null))
        {
            var action = (MachineAction)Activator.CreateInstance(type)!;
            foreach (var field in type.GetFields().Where(_ => kind != "none"))
                if (field.FieldType == typeof(Var<SceneObject?>)) field.SetValue(action, new Var<SceneObject?>(thing));
                else if (field.FieldType == typeof(Var<SceneObject?[]>)) field.SetValue(action, new Var<SceneObject?[]>([thing, null]));
            if (type.GetFields().Any(field => field.GetValue(action) == null && !field.FieldType.IsValueType
                && nullability.Create(field).WriteState == NullabilityState.NotNull)) continue; // the build refuses it
            var machine = Scenes.Active.Add(new SceneObject(type.Name) { new StateMachine("Test") { States = [new("State") { action }] } });
            for (var frame = 0; frame < 3; frame++) app.Stepped.Frame();
            machine.Destroy();
        }
        Assert.Empty(faults);
    }
}
