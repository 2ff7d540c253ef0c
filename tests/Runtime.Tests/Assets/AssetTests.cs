/*
 * Tests how Assets turns XML and text files into objects, and how it reports mistakes in them.
 * Each test writes its files into a folder of its own, mounts that folder and then asks for assets
 * by path without an ending. One half covers what is built: templates, variants that change part
 * of a template, copies with references of their own, and which file wins under the same path. The
 * other half covers what goes wrong, where each message has to name the place in the file.
 */
using System.Numerics;

namespace Tests;

public class AssetTests : RuntimeTest
{
    readonly DirectoryInfo folder = NewFolder();

    /// <summary>
    /// Makes the folders on the way, as WriteAllText wouldn't. To be called before Mount.
    /// </summary>
    void Write(string path, string text)
    {
        string file = Path.Combine(folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    void Mount() => Assets.Mount(folder.FullName);

    [Fact]
    public void A_template_and_its_variant_hold_what_the_files_say()
    {
        Write("Assets/Test/V8.xml", """
            <Motor Gears="3.1, 2, 1" Torque="0:100 50:200:2">
              <Extras> <Horn Tone="low" Amount="2" /> <Lamp Light="FF0000" /> </Extras>
            </Motor>
            """);
        Write("Assets/Test/Panel.xml", """
            <Object name="Panel" tag="Menu" layer="Vehicles" position="1 2 3" rotation="0 90 0">
              <Panel Motor="Test/V8" Knob="#Volume" Seat="#Seat" Secret="5"> <Grip Front="4" /> <SpareGrip Rear="6" /> </Panel>
              <Object name="Volume"> <Knob Steps="7" Sides="Left|Right" OnTurn="SetVolume(value)" /> </Object>
              <Object name="Seat" position="0 0 1" active="false" />
            </Object>
            """);
        // The element's name is the path of the template, with a dot for the slash. A dotted
        // attribute reaches into a nested object or, as Volume.Steps does, into a child by its
        // name.
        Write("Assets/Test/Small.xml", """<Test.Panel name="Small" Grip.Rear="9" SpareGrip.Rear="7" Volume.Steps="3" />""");
        Mount();

        var (panel, small) = (Assets.Find<Panel>("Test/Panel")!, Assets.Find<Panel>("Test/Small")!);
        Assert.Empty(Complaints);
        Assert.Equal(("Panel", "Menu", "Vehicles"), (panel.Name, panel.Object.Tag, panel.Object.Layer.ToString()));
        Assert.Equal((5, 4f, 2f), (panel.Secret, panel.Grip.Front, panel.Grip.Rear));
        // Small mentions just Grip.Rear, so Secret and Front come from the template, and the
        // template's own Rear stays at 2.
        Assert.Equal((5, 4f, 9f), (small.Secret, small.Grip.Front, small.Grip.Rear));
        Assert.Equal((6f, 7f), (panel.SpareGrip!.Rear, small.SpareGrip!.Rear));
        Assert.Equal((7, 3), (panel.Knob!.Steps, small.Knob!.Steps));
        Assert.Equal(Side.Left | Side.Right, small.Knob.Sides);
        // A data asset is shared by whatever refers to it, unlike the parts of an object.
        Assert.Same(panel.Motor, small.Motor);
        Assert.Equal(["low", "FF"], [((Horn)panel.Motor!.Extras[0]).Tone, ((int)(((Lamp)panel.Motor.Extras[1]).Light.R * 255)).ToString("X")]);
        // The seat is one unit ahead of a panel that stands at (1, 2, 3) and is turned by 90
        // degrees about Y. Ahead has become +X, which gives (2, 2, 3).
        Assert.True(Vector3.Distance(panel.Seat!.Position, new(2, 2, 3)) < 1e-5f);
    }

    [Fact]
    public void A_copy_refers_to_its_own_parts_and_its_listeners_too()
    {
        Write("Assets/Test/Panel.xml", """
            <Object name="Panel">
              <Panel Knob="#Volume" />
              <Object name="Volume"> <Knob OnTurn="SetVolume(value)" /> </Object>
              <Object name="Mute"> <Knob OnTurn="SetVolume(0); Close()" /> </Object>
            </Object>
            """);
        Mount();
        var first = SceneObject.Instantiate(Assets.Find<Panel>("Test/Panel")!);
        // The 0.8 takes the place of "value" in SetVolume(value).
        first.Knob!.OnTurn.Raise(0.8f);
        // Copied from an object in use, not from the template: its Volume is left behind, but
        // knobs and listeners must point to the copy's own parts.
        var second = SceneObject.Instantiate(first);
        Assert.Equal((0.8f, 0.5f), (first.Volume, second.Volume));
        // Runs both calls in the order written, SetVolume(0) and then Close(). They must reach the
        // second panel alone, so the first keeps 0.8 and stays.
        second.Object.Find("Mute")!.Get<Knob>()!.OnTurn.Raise();
        Assert.Equal((0.8f, 0f), (first.Volume, second.Volume));
        Assert.True(second.Object.IsLeaving && !first.Object.IsLeaving);
        Assert.Same(second.Object.Find("Volume"), second.Knob!.Object);
    }

    [Fact]
    public void A_derived_class_takes_the_place_of_its_base()
    {
        Write("Assets/Test/Panel.xml", """
            <Object name="Panel"> <Panel Knob="#Volume" /> <Knob Steps="2" />
              <Object name="Volume"> <Knob Steps="7" OnTurn="SetVolume(value)" /> </Object>
            </Object>
            """);
        // A FineKnob where the template has a Knob replaces it instead of joining it, and keeps
        // what was set before. Decimals="3" goes to the panel's own knob, Decimals="1" to that of
        // Volume.
        Write("Assets/Test/Fine.xml", """
            <Test.Panel name="Fine" Decimals="3"> <FineKnob /> <Child name="Volume" Steps="8"> <FineKnob Decimals="1" /> </Child> </Test.Panel>
            """);
        // Here the base class is named again. It must reach the FineKnob that is there by now, not
        // turn it back into a Knob nor add a second one.
        Write("Assets/Test/Finer.xml", """
            <Test.Fine name="Finer" Steps="4"> <Child name="Volume"> <Knob Steps="9" Sides="Left" /> </Child> </Test.Fine>
            """);
        Mount();

        var finer = SceneObject.Instantiate(Assets.Find<Panel>("Test/Finer")!);
        Assert.Empty(Complaints);
        var (own, volume) = (new List<Knob>(), Assert.IsType<FineKnob>(finer.Knob));
        finer.Object.GetAll(own);
        // Exactly two knobs, each a FineKnob: the panel's own with Steps 4 and Volume's with 9,
        // the last values written. Neither 2, 7 nor 8 is left over.
        Assert.Equal([(4, 3), (9, 1)], own.Select(knob => (knob.Steps, ((FineKnob)knob).Decimals)));
        // The listener was written for the base Knob two templates up and still works after the
        // change of class.
        volume.OnTurn.Raise(0.8f);
        Assert.Equal(0.8f, finer.Volume);
    }

    [Fact]
    public void The_game_hides_what_the_framework_has_under_the_same_path()
    {
        Write("EngineAssets/Test/A.txt", "engine's A");
        Write("EngineAssets/Test/B.txt", "engine's B");
        Write("Assets/Test/B.txt", "game's B");
        Write("Assets/Test/Below/C.txt", "game's C");
        Write("Assets/Test/B.xml", "<Motor />");
        Mount();
        // The engine's B is hidden by the game's, while its A shines through. Folders below are
        // searched as well, and B.xml stays out because it isn't text.
        Assert.Equal(["game's B", "game's C", "engine's A"], Assets.All<TextAsset>("Test").Select(asset => asset.Text));
        // The full path still leads to the hidden file.
        Assert.Equal("engine's B", Assets.Find<TextAsset>("EngineAssets/Test/B")!.Text);
        // The same path may stand for a text and a motor; the type asked for decides.
        Assert.Equal("B", Assets.Find<Motor>("Test/B")!.Name);
        Assert.Null(Assets.Find<Motor>("Test/A"));
        // A path can't climb out of its root with "..".
        Assert.Null(Assets.Find<TextAsset>("../Test/A"));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Only_data_assets_made_while_running_get_callbacks()
    {
        Write("Assets/Test/V8.xml", """<Motor Gears="3, 2" />""");
        Mount();
        var loaded = Assets.Find<Motor>("Test/V8")!;
        var copy = loaded.Copy();
        // Changes the copy's gears alone: the loaded asset must still say 3 at the end.
        copy.Gears[0] = 7;
        copy.Destroy();
        // The count of removals is read after a frame has gone by, in which what was destroyed may
        // leave.
        FrameLoop.Step(0.01);
        Assert.Equal((0, 1, 1), (loaded.Created, copy.Created, copy.Removed));
        Assert.Equal((3, false), (loaded.Gears[0], copy.Exists()));
    }

    [Fact]
    public void A_list_has_no_gaps_where_something_could_not_be_read()
    {
        Write("Assets/Test/V8.xml", """<Motor Gears="3, x, 1" />""");
        Mount();
        // The "x" is left out and reported, not put down as 0, which would pass for a real gear.
        Assert.Equal([3, 1], Assets.Find<Motor>("Test/V8")!.Gears);
        Assert.Single(Complaints);
    }

    /// <summary>
    /// Each case is a faulty file and the end of its message: line and column, what is wrong and,
    /// where a known name comes close, a suggestion. In "&lt;Test.Plate Fil=" the field begins at
    /// column 13, and that is the place named. Names are compared with their case, so Position
    /// isn't position, and a flag can't be given as a number.
    /// </summary>
    [Theory]
    [InlineData("<Test.Plat />", "(2,2): no template Test/Plat (did you mean Test/Plate?)")]
    [InlineData("<Test.Plate Fil='FFFFFF' />", "(2,13): Plate has no field Fil (did you mean Fill?)")]
    [InlineData("<Test.Plate Fill='Acent' />", "(2,13): 'Acent' is no Color (did you mean Accent?)")]
    [InlineData("<Test.Plate><Knobb /></Test.Plate>", "(2,14): no Component is called Knobb (did you mean Knob?)")]
    [InlineData("<Object><Knob Sides='Rigth' /></Object>", "(2,15): 'Rigth' is no Side (did you mean Right?)")]
    [InlineData("<Object><Knob Sides='3' /></Object>", "(2,15): '3' is no Side")]
    [InlineData("<Object><Knob Steps='1.5' /></Object>", "(2,15): '1.5' is no whole number that fits")]
    [InlineData("<Object><Panel><Grip Front='1,5' /></Panel></Object>", "(2,22): '1,5' is no number")]
    [InlineData("<Object><Panel><Grip><Front>1</Front></Grip></Panel></Object>", "(2,29): '1' stands between the elements, where nothing reads it")]
    [InlineData("<Object Position='1 2 3' />", "(2,9): Object has no field Position (did you mean position?)")]
    [InlineData("<Object><Panel Knob='#Volume' /></Object>", "(2,16): nothing is called #Volume")]
    [InlineData("<Object layer='Vehicels' />", "(2,9): 'Vehicels' is no Layer (did you mean Vehicles?)")]
    [InlineData("<Object><Test.Plate /><Test.Plate /><Panel Seat='#Plate' /></Object>", "(2,44): #Plate is there twice: write #Parent/Plate")]
    [InlineData("<Object><Panel /><Knob OnTurn='Clos()' /></Object>", "(2,24): no method Clos (did you mean Close?)")]
    [InlineData("<Object><Panel /><Knob OnTurn='SetVolume()' /></Object>", "(2,24): SetVolume takes a value")]
    [InlineData("<Object><Panel /><Knob OnTurn='Close(); Mute' /></Object>", "(2,24): 'Mute' is no call like Close() or #Sound.Play('ui/click')")]
    [InlineData("<Object><Panel Motor='Test/V9' /></Object>", "(2,16): nothing is called Test/V9 (did you mean Test/V8?)")]
    [InlineData("<Object><Panel Knob='Volume' /><Object name='Volume' /></Object>", "(2,16): nothing is called Volume (did you mean #Volume?)")]
    [InlineData("<Moter />", "(2,2): no DataAsset is called Moter (did you mean Motor?)")]
    [InlineData("<Motor Gears='3, x, 1' />", "(2,8): 'x' is no number")]
    [InlineData("<Motor><Extras Amount='2' /></Motor>", "(2,16): Extras holds elements only")]
    [InlineData("<Test.Wrong />", "(2,2): Test/Wrong refers back to this file, so it can't be a base here")]
    [InlineData("<Object tag='a' tag='b' />", "(2,17): 'tag' is a duplicate attribute name. Line 2, position 17.")]
    public void A_mistake_is_reported_with_its_place(string xml, string message)
    {
        // Plate and V8 are there for the faulty files to build on, and as names that can be
        // suggested.
        Write("Assets/Test/Plate.xml", """<Object name="Plate"><Plate /></Object>""");
        Write("Assets/Test/V8.xml", "<Motor />");
        Write("Assets/Test/Wrong.xml", "<!-- Line 1 -->\n" + xml);
        Mount();
        // Entity takes in both kinds of file that the cases use, objects and data assets.
        Assets.Find<Entity>("Test/Wrong");
        // One mistake gives one message, without others that follow from it. What stands before
        // the file's name is left open.
        Assert.EndsWith("Wrong.xml" + message, Assert.Single(Complaints));
    }
}
